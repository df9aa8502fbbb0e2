import { upLoad, UPLOAD_FAILED, uploadProblem } from '@/common/req/request'
import { language } from '@/language'
import { toast, withLoading } from '@/platform/feedback'

/** Uploads one after the other, and resolves with their addresses. One that fails is told, and then there are none. */
export async function getImageList(paths: string[]): Promise<string[]> {
  if (!paths.length) return []
  try {
    return await withLoading(language.showLoading.upLoading, async () => {
      const urls: string[] = []
      for (const path of paths) {
        const { data } = await upLoad(path)
        if (!data) throw new Error(UPLOAD_FAILED)
        urls.push(data)
      }
      return urls
    })
  } catch (failure) {
    toast(uploadProblem(failure))
    return []
  }
}
