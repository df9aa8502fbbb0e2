/*
 * Holds the addresses and the steps that the product tests share. The finders return Playwright
 * locators, which look at the page only when used, so they follow whichever page `app.top` stands
 * for at that moment. The other functions act through them, one step after another.
 */
import { expect, type App } from '../harness'

export const EDITOR = '/pagesA/myStore/uploadPro'
export const ATTRIBUTES = '/pagesA/myStore/setAttr'
export const DESCRIPTION = '/pagesA/myStore/goodsDetail'
export const LIST = '/pagesA/myStore/myPro'
export const STOCK = '/pagesA/myStore/addStock'
export const PICKING = '/pagesA/myStore/choose_shopping'

/**
 * The exact name matters: 库存 would otherwise match 库存预警 too.
 */
export const input = (app: App, name: string) => app.top.getByRole('textbox', { name, exact: true })

/** A row of a form that opens something. */
export const row = (app: App, label: string) =>
  app.top.locator('.van-field').filter({ has: app.page.getByText(label, { exact: true }) })

/**
 * Rows without a plain cell, such as one of column headers, aren't counted.
 */
export const tableRows = (app: App) => app.top.getByRole('row').filter({ has: app.page.getByRole('cell') })

export async function fill(app: App, texts: Record<string, string>) {
  for (const [name, text] of Object.entries(texts)) await input(app, name).fill(text)
}

export async function tap(app: App, ...buttons: string[]) {
  for (const name of buttons) await app.button(name).click()
}

/** Adds an attribute, or with `to` a value of that attribute. */
export async function addByHand(app: App, text: string, to?: string) {
  const scope = to ? app.top.getByRole('region', { name: to }) : app.top
  await scope.getByRole('button', { name: to ? '添加属性值' : '添加属性', exact: true }).click()
  await app.dialog.getByRole('textbox').fill(text)
  await app.dialog.getByRole('button', { name: '添加' }).click()
  // Waits until the dialog has closed, so that a following call can't type into the old one.
  await expect(app.dialog).toBeHidden()
}
