/** An amount of money in whole cents. */
export type Cents = number

/** A path on the gateway, such as `/pic/demo/teapot.svg`. Handlers put the origin before it, in HTML too. */
export type PicturePath = string

/** The server's local time as `YYYY-MM-DD HH:mm:ss`. */
export type DateTime = string

/** Milliseconds since 1970, on the gateway's clock. */
export type Instant = number

export interface Address {
  province: string
  city: string
  district: string
  street: string
}

export const yuan = (amount: number): Cents => Math.round(amount * 100)

export const pic = (name: string): PicturePath => `/pic/demo/${name}.svg`

export const paragraphs = (...texts: string[]) =>
  texts.map((text) => `<p>${text.replaceAll('&', '&amp;')}</p>`).join('')

export const figure = (picture: PicturePath) => `<p><img src="${picture}" alt="" style="width:100%"></p>`
