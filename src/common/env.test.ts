/*
 * Checks that `webBase` ends in a single `#/`, importing the module afresh because it reads its
 * settings while loading.
 */
import { expect, it, vi } from 'vitest'

it.each([
  ['https://shop.test', 'https://shop.test/#/'],
  ['https://shop.test/mall/', 'https://shop.test/mall/#/'],
  ['https://shop.test/mall/#/', 'https://shop.test/mall/#/'],
])('shares links below %s', async (setting, base) => {
  vi.stubEnv('VITE_H5_URL', setting)
  vi.resetModules()
  expect(await import('./env')).toHaveProperty('webBase', base)
})
