import { expect, type Locator } from '@playwright/test'
import type { App } from './app'

const PIXEL = Buffer.from('R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7', 'base64')

/** Taps a control that opens the chooser, and picks so many files. */
export async function pickFiles(
  app: App,
  control: string | RegExp | Locator,
  count = 1,
  mimeType = 'image/gif',
  buffer = PIXEL,
) {
  const opened = app.page.waitForEvent('filechooser')
  await (typeof control === 'string' || control instanceof RegExp ? app.button(control) : control).tap()
  const file = { name: 'picture', mimeType, buffer }
  await (await opened).setFiles(Array.from({ length: count }, () => file))
}

export const shownPictures = (app: App) => app.top.locator('.picture-field img')

/** Adds to a picture field, and waits until it shows `expected` pictures. */
export async function addPictures(app: App, count: number, expected = count, tile: string | RegExp = '添加图片') {
  await pickFiles(app, tile, count)
  await expect(shownPictures(app)).toHaveCount(expected)
}
