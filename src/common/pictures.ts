import { toast } from '@/platform/feedback'
import { phone, problemOf, wasCancelled, type ImageSource } from '@/platform/phone'

/** The paths of the pictures that the user picks; none after a cancel, or after a failure, which is told. */
export async function pickImages(count: number, sources: ImageSource[] = ['camera', 'album']): Promise<string[]> {
  try {
    return (await phone.chooseImages({ count, sources })).slice(0, count)
  } catch (error) {
    if (!wasCancelled(error)) toast(problemOf(error, '无法打开相机或相册'))
    return []
  }
}
