import { Media } from '@capacitor-community/media'
import { Camera, type MediaResult } from '@capacitor/camera'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { Share } from '@capacitor/share'
import { shrink, toDataUrl, UPLOAD_PIXELS } from '../blobs'
import { showActionSheet } from '../feedback'
import { download } from '../http'
import type { ChosenImage, ImageSource, Phone } from '../phone'
import { systemInfo } from '../system'
import { isWebAddress, pageOrigin } from '../url'
import { nativeRequest } from './http'
import { attempt, endIn, failure, inOtherApp, isIos, type Signs } from './plugin'

const DOWNLOAD_TIMEOUT = 60_000
const SOURCE_NAMES = { camera: '拍摄', album: '从相册选择' }
const CAMERA: Signs = { cancelled: /CAMR-00(06|20)/, denied: /CAMR-000[35]/, unavailable: /CAMR-0007/ }
const SCANNER: Signs = { cancelled: /BARC-0006/, denied: /BARC-0007/ }

export const pictures = {
  chooseImages: ({ count, sources }) =>
    attempt(async () => {
      const source = sources.length > 1 ? await askSource(sources) : sources[0]
      const chosen: ChosenImage[] = []
      for (const { webPath: path, thumbnail } of source ? await pick(source, count) : []) {
        if (path) chosen.push({ path, thumbnail: thumbnail && `data:image/jpeg;base64,${thumbnail}` })
      }
      if (!chosen.length) throw failure('cancelled')
      return chosen
    }, CAMERA),

  saveImage: (address) =>
    attempt(
      async () => {
        const remote = isWebAddress(address) && !address.startsWith(`${pageOrigin()}/`)
        const path = remote ? address.replace(/^http:/i, 'https:') : await toDataUrl(await download(address))
        await Media.savePhoto({ path, albumIdentifier: isIos() ? undefined : await ownAlbum() })
      },
      { denied: /accessDenied/ },
    ),

  // Native, since the picture's host need not allow the web view's origin.
  downloadImage: (address) =>
    attempt(async () => {
      if (!isWebAddress(address)) throw failure('failed')
      const url = address.replace(/^http:/i, 'https:')
      const { status, data } = await nativeRequest({ url, method: 'GET', responseType: 'blob' }, DOWNLOAD_TIMEOUT)
      if (status !== 200) throw failure('failed', String(status))
      // Receivers go by the file's ending, so whatever came becomes a JPEG. What is no picture fails here.
      return URL.createObjectURL(await shrink(`data:image/jpeg;base64,${data}`, UPLOAD_PIXELS))
    }),

  shareImage: (path) =>
    attempt(
      async () => {
        const data = (await toDataUrl(await download(path))).replace(/^.*,/, '')
        const { uri } = await Filesystem.writeFile({ path: 'shared.jpg', directory: Directory.Cache, data })
        await inOtherApp(() => Share.share({ files: [uri] }), endIn('cancelled'))
      },
      { cancelled: /canceled/ },
    ),

  scanCode: () =>
    attempt(async () => {
      // Loaded late: the package brings a whole scanner for browsers with it.
      const scanner = await import('@capacitor/barcode-scanner')
      const { ScanResult } = await scanner.CapacitorBarcodeScanner.scanBarcode({
        hint: scanner.CapacitorBarcodeScannerTypeHint.ALL,
        scanOrientation: scanner.CapacitorBarcodeScannerScanOrientation.PORTRAIT,
        android: { scanningLibrary: scanner.CapacitorBarcodeScannerAndroidScanningLibrary.ZXING },
      })
      return ScanResult
    }, SCANNER),
} satisfies Partial<Phone>

async function askSource(sources: ImageSource[]) {
  return sources[await showActionSheet(sources.map((source) => SOURCE_NAMES[source]))]
}

async function pick(source: ImageSource, count: number): Promise<MediaResult[]> {
  if (source === 'camera') return [await Camera.takePhoto({})]
  const { results } = await Camera.chooseFromGallery({ allowMultipleSelection: count > 1, limit: count })
  // The picker of older Androids knows no limit.
  return results.slice(0, count)
}

/** On Android an app needs no permission to write into an album of its own. */
async function ownAlbum() {
  const name = systemInfo().appName
  // It refuses when the album exists; any other refusal shows when the picture is saved.
  await Media.createAlbum({ name }).catch(() => {})
  return `${(await Media.getAlbumsPath()).path}/${name}`
}
