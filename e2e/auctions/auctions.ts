import { AUCTIONS } from '../../gateway/demo/auctions'
import type { App } from '../harness'

export { AUCTIONS }

export const LIST = '/pagesA/bidding/bidding'
export const MINE = '/pagesA/bidding/bidding_my'
export const DETAIL = '/pagesA/bidding/bidding_detailed'
export const BIDDING = '/pagesA/bidding/bidding_detailed_Two'
export const CHECKOUT = '/pagesA/bidding/bidding_order'

export const linkTo = (bindding_id: number, type = 1, isfx?: true) =>
  `${DETAIL}?bid=${encodeURIComponent(JSON.stringify({ bindding_id, type, isfx }))}`

export const confirm = (app: App) => app.page.getByRole('dialog').getByRole('button', { name: '确认' })

export async function pickAddress(app: App) {
  await app.button('进入出价').click()
  await app.expectTop('/pagesA/bidding/bidding_address')
  await app.top.getByRole('radio').nth(1).click()
  await app.button('确认').click()
  await app.top.getByText('参拍流程').waitFor()
}

export async function chooseWay(app: App, way: string) {
  await app.button('进入出价').click()
  await app.radio(way).click()
}

export async function bid(app: App, amount: string) {
  await app.top.getByRole('textbox', { name: '出价金额' }).fill(amount)
  await confirm(app).click()
}

/** From "我的竞拍": opens the lot that `demo` has won, and gives the button that leads to its checkout. */
export async function winnersConfirm(app: App) {
  await app.card('手作茶点').click()
  return confirm(app)
}
