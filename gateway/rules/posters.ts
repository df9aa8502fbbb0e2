import { encode } from 'uqr'
import type { PicturePath, Shop } from '../records'
import { findPicture, keepPicture, type Content } from '../pictures'

export interface Poster {
  picture: PicturePath
  /** In red: a price, or a store's name. */
  headline: string
  text: string
  /** The small line at the foot. */
  from: string
  /** Where the QR code leads. */
  link: string
}

/** Beside the code. */
const ROOM = 340
const LINE_LENGTH = 12
const FILL = 'preserveAspectRatio="xMidYMid slice"'

const escaped = (text: string) => text.replace(/[&<>]/g, (mark) => `&#${mark.charCodeAt(0)};`)

const line = (y: number, size: number, fill: string, text: string, weight = 400) =>
  `<text x="32" y="${y}" font-size="${size}" font-weight="${weight}" fill="${fill}">${escaped(text)}</text>`

function cut(text: string, most: number) {
  const letters = [...text]
  return letters.length > most ? [...letters.slice(0, most - 1), '…'] : letters
}

const broken = (letters: string[], at: number) => [letters.slice(0, at).join(''), letters.slice(at).join('')] as const

/** A Chinese letter is as wide as it is high. */
const widthOf = (text: string) => [...text].reduce((width, letter) => width + (letter > '\u2e80' ? 1 : 0.6), 0)

/** A long name takes two lines, as large as they fit. */
function headlineOf(text: string) {
  const colour = '#d42a1a'
  if (widthOf(text) * 48 <= ROOM) return line(684, 48, colour, text, 600)
  const letters = cut(text, 2 * LINE_LENGTH)
  const [first, second] = broken(letters, Math.ceil(letters.length / 2))
  const size = Math.min(40, ROOM / Math.max(widthOf(first), widthOf(second)))
  return line(700 - 1.15 * size, size, colour, first, 600) + line(700, size, colour, second, 600)
}

function qrCode(text: string, attributes = 'x="388" y="640" width="180" height="180"') {
  const { size, data } = encode(text, { border: 0 })
  const squares = data.flatMap((row, y) => row.map((dark, x) => (dark ? `M${x} ${y}h1v1h-1z` : ''))).join('')
  return `<svg ${attributes} viewBox="0 0 ${size} ${size}"><path d="${squares}"/></svg>`
}

export const keepQrCode = (shop: Shop, text: string): PicturePath =>
  keepPicture(shop, { type: 'image/svg+xml', body: qrCode(text, 'xmlns="http://www.w3.org/2000/svg"') })

function inlined({ type, body }: Content) {
  // A drawing decides for itself how it fills its frame.
  const filling = type === 'image/svg+xml' ? String(body).replace('<svg', `<svg ${FILL}`) : body
  return `data:${type};base64,${Buffer.from(filling).toString('base64')}`
}

/** One file with its picture inside: shown by an `<img>` or saved, an SVG can fetch nothing. */
export async function keepPoster(shop: Shop, { picture, headline, text, from, link }: Poster): Promise<PicturePath> {
  const found = await findPicture(shop, picture)
  const [first, second] = broken(cut(text, 2 * LINE_LENGTH), LINE_LENGTH)
  const body = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 600 900" width="600" height="900" font-family="PingFang SC,Noto Sans CJK SC,sans-serif">
    <rect width="600" height="900" fill="#fff"/>
    <image width="600" height="600" ${FILL} href="${found ? inlined(found) : ''}"/>
    ${headlineOf(headline)}
    ${line(744, 28, '#1b1d21', first)}
    ${line(784, 28, '#1b1d21', second)}
    ${line(858, 22, '#6b6f76', cut(from, 17).join(''))}
    ${qrCode(link)}
    <text x="478" y="858" font-size="22" text-anchor="middle" fill="#6b6f76">扫码查看</text>
  </svg>`
  return keepPicture(shop, { type: 'image/svg+xml', body })
}
