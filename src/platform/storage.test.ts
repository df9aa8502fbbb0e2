import { expect, it } from 'vitest'
import { storage } from './storage'

it('keeps the type of a value, and reads what is absent or broken as the empty text', () => {
  storage.set('hasGrade', '0')
  storage.set('data_height', 0)
  localStorage.setItem('userinfo', '{broken')
  expect(localStorage.getItem('hasGrade')).toBe('"0"')
  expect((['hasGrade', 'data_height', 'userinfo', 'url'] as const).map(storage.get)).toEqual(['0', 0, '', ''])

  storage.set('hasGrade', undefined)
  expect(localStorage.getItem('hasGrade')).toBeNull()
})
