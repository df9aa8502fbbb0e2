import { shrink, UPLOAD_PIXELS } from '@/platform/blobs'
import { toast, withLoading } from '@/platform/feedback'
import { currentPage, type Page } from '@/platform/pages'
import { phone, problemOf, wasCancelled, type ChosenImage, type ImageSource } from '@/platform/phone'

/** The paths of the pictures that the user picks; none after a cancel, or after a failure, which is told. */
export async function pickImages(count: number, sources: ImageSource[] = ['camera', 'album']): Promise<string[]> {
  const page = currentPage()
  try {
    const chosen = await phone.chooseImages({ count, sources })
    // Covers the form, which could be sent without them.
    return await withLoading('请稍后', () => copyAll(chosen.slice(0, count), page))
  } catch (error) {
    if (!wasCancelled(error)) toast(problemOf(error, '无法打开相机或相册'))
    return []
  }
}

async function copyAll(images: ChosenImage[], page?: Page) {
  const paths: string[] = []
  // One at a time, since each is unpacked in full.
  for (const image of images) {
    // The indicator would stay over the page below.
    if (page?.closed) return []
    paths.push(image.uncopied ? image.path : await copyOf(image))
  }
  return paths
}

/** Upright, no HEIC, and without the place where it was taken. What cannot be read is left to the server's word. */
async function copyOf({ path, thumbnail }: ChosenImage) {
  for (const source of [path, thumbnail]) {
    const copy = source && (await shrink(source, UPLOAD_PIXELS).catch(() => undefined))
    if (copy) return URL.createObjectURL(copy)
  }
  return path
}
