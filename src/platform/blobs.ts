export const UPLOAD_PIXELS = 5_000_000

export function toDataUrl(blob: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(blob)
  })
}

/** The picture as a JPEG of at most `pixels`. A limit on the area keeps a long, narrow picture readable. */
export async function shrink(address: string, pixels: number): Promise<Blob> {
  const image = new Image()
  await new Promise((onload, onerror) => Object.assign(image, { onload, onerror, src: address }))
  const scale = Math.min(1, Math.sqrt(pixels / (image.naturalWidth * image.naturalHeight)))
  const width = Math.ceil(image.naturalWidth * scale)
  const height = Math.ceil(image.naturalHeight * scale)

  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d')
  if (!context) throw new Error('no canvas')
  // Transparent parts would turn black.
  context.fillStyle = 'white'
  context.fillRect(0, 0, width, height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(image, 0, 0, width, height)
  const picture = new Promise<Blob>((resolve, reject) =>
    canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('no picture'))), 'image/jpeg', 0.85),
  )
  // Or iOS 15 and 16 give no other after some eleven pictures.
  return picture.finally(() => (canvas.width = 0))
}
