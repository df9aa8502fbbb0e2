import { randomUUID } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import { dirname, extname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { PicturePath, Shop } from './records'
import { perShop, refuse, type Context } from './handlers'
import { drawTile } from './mapTiles'

export interface Content {
  type: string
  body: string | Buffer
}

// Not by `new URL`, which the bundler takes for an asset where a test of the app loads the gateway.
const PICTURES = join(dirname(fileURLToPath(import.meta.url)), 'pictures')

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.webm': 'video/webm',
}

const kept = perShop(() => new Map<PicturePath, Content>())

/** Keeps a picture made at run time, such as a poster, and returns its path. */
export function keepPicture(shop: Shop, picture: Content): PicturePath {
  const path = `/pic/kept/${randomUUID()}`
  kept(shop).set(path, picture)
  return path
}

export async function keepUpload({ shop, file }: Context): Promise<PicturePath> {
  if (!file || !/^image\/(png|jpeg|gif|webp)$/.test(file.type)) refuse('请上传图片文件')
  return keepPicture(shop, { type: file.type, body: Buffer.from(await file.arrayBuffer()) })
}

/** The operator's fixed pictures are PNG and GIF files; here a drawing of the same name stands in. */
export async function findPicture(shop: Shop, path: PicturePath): Promise<Content | undefined> {
  return (
    kept(shop).get(path) ??
    drawTile(path) ??
    findFile(PICTURES, path.slice('/pic'.length).replace(/\.(png|gif)$/, '.svg'))
  )
}

/** `path` is a URL's pathname: its dot segments are resolved and it is never decoded, so it stays inside `folder`. */
export async function findFile(folder: string, path: string): Promise<Content | undefined> {
  const body = await readFile(join(folder, path)).catch(() => undefined)
  return body && { type: TYPES[extname(path)] ?? 'application/octet-stream', body }
}
