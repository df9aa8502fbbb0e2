import { expect, it } from 'vitest'
import { isSecondHalf, sightOf } from './doubleTap'

document.body.innerHTML = `
  <section data-route="/list">
    <button id="back" aria-label="返回"></button>
    <article>杯 <button id="delete">删除</button><span class="stepper"><button id="plus">+</button></span></article>
    <button id="submit">提交</button>
  </section>
  <section data-route="/below"><button id="backAgain" aria-label="返回"></button></section>
  <div class="van-overlay" id="overlay"></div>
  <div class="van-popup"><button id="level">茶酒</button><button id="next">茶叶</button></div>`

const find = (id: string) => document.getElementById(id)!

function tapTwice(first: string, second: string, { after = 200, aside = 0, change = () => {} } = {}) {
  const last = { time: 1000, x: 50, y: 50, met: sightOf(find(first)) }
  change()
  const now = sightOf(find(second))
  return isSecondHalf(last, { time: 1000 + after, x: 50 + aside, y: 50, met: now }, now)
}

it.each<[string, boolean, Parameters<typeof tapTwice>]>([
  ['the same button', false, ['submit', 'submit']],
  ['another button', true, ['delete', 'submit', { after: 490, aside: 24 }]],
  ['another button, later', false, ['delete', 'submit', { after: 500 }]],
  ['another button, elsewhere', false, ['delete', 'submit', { aside: 25 }]],
  ['an overlay', true, ['submit', 'overlay']],
  ['what lies under a sheet that has closed', true, ['next', 'submit', { after: 490 }]],
  ['the next level of a sheet, at once', true, ['level', 'next', { after: 340 }]],
  ['the next level of a sheet', false, ['level', 'next', { after: 350 }]],
  ['"返回" of the page below, at once', true, ['back', 'backAgain', { after: 340 }]],
  ['"返回" of the page below', false, ['back', 'backAgain', { after: 350 }]],
  ['a button with new words', true, ['submit', 'submit', { change: () => (find('submit').textContent = '撤回') }]],
  ['a stepper whose row has changed', false, ['plus', 'plus', { change: () => find('plus').before('2') }]],
  ['a row that took the place', true, ['delete', 'delete', { change: () => find('delete').before('壶') }]],
])('a quick second tap that meets %s is dropped: %s', (_what, dropped, taps) => {
  expect(tapTwice(...taps)).toBe(dropped)
})

it('tells neighbours that were there all along from what has arrived', () => {
  const last = { time: 0, x: 50, y: 50, met: sightOf(find('delete')) }
  const next = { time: 100, x: 60, y: 50, met: sightOf(find('submit')) }
  expect(isSecondHalf(last, next, sightOf(find('delete')))).toBe(false)
})
