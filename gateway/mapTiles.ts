import type { Content } from './pictures'

/** A made-up town: streets that meet at every tile's edges, and blocks that differ from tile to tile. */
export function drawTile(path: string): Content | undefined {
  const found = /^\/pic\/tiles\/\d+\/(\d+)\/(\d+)\.svg$/.exec(path)
  if (!found) return undefined
  const seed = Number(found[1]) * 31 + Number(found[2]) * 17
  const blocks = Array.from({ length: 16 }, (_, at) => {
    const fill = ['#d3e8d0', '#cfe2f1'][(seed + at * at * 7 + at) % 11] ?? '#eceae4'
    return `<rect x="${(at % 4) * 64 + 4}" y="${(at >> 2) * 64 + 4}" width="56" height="56" rx="5" fill="${fill}"/>`
  })
  const avenues = `<path d="M0 128H256M${Number(found[1]) % 2 ? 64 : 192} 0V256" stroke="#f7e3b5" stroke-width="8"/>`
  const drawing = `<rect width="256" height="256" fill="#fff"/>${blocks.join('')}${avenues}`
  return {
    type: 'image/svg+xml',
    body: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256">${drawing}</svg>`,
  }
}
