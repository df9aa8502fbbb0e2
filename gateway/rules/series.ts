import type { PicturePath } from '../records'
import { perShop, refuse, signedIn, type Context } from '../handlers'
import { keepUpload } from '../pictures'

const unfinished = perShop(() => new Map<string, PicturePath[]>())

/**
 * Takes one upload of a series that makes one record. Gives all the pictures with the last, and nothing before it.
 * Position 0 starts the series afresh.
 */
export async function collectSeries(
  context: Context,
  subject: string,
  { upload_num, upload_z_num }: { upload_num?: string; upload_z_num?: string },
  most: number,
): Promise<PicturePath[] | undefined> {
  const series = unfinished(context.shop)
  const key = `${signedIn(context).id} ${subject}`
  const position = Number(upload_num)
  const count = Number(upload_z_num)
  const earlier = position === 0 ? [] : series.get(key)
  if (!(count <= most)) refuse(`最多上传${most}张图片`)
  if (earlier?.length !== position || position >= count) refuse('图片顺序有误，请重新提交')
  const pictures = [...earlier, await keepUpload(context)]
  if (pictures.length < count) return void series.set(key, pictures)
  series.delete(key)
  return pictures
}
