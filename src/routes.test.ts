import { expect, it } from 'vitest'
import { routes } from './routes'

it('has a file for every route, and a route for every page file', () => {
  const files = Object.keys(import.meta.glob('./pages*/*/*.vue')).map((file) => file.slice(1, -'.vue'.length))
  expect(files.sort()).toEqual(Object.keys(routes).sort())
})
