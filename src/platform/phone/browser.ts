import { isDemo } from '../demo'
import { showModal, type ModalOptions } from '../feedback'
import { download, send } from '../http'
import { userAgent } from '../system'
import { BUTTON } from '../taps'
import { pageOrigin } from '../url'
import { openable } from './address'
import { PhoneError, type ChosenImage, type Phone } from './types'

/**
 * Stands in for what only a phone has: says what was asked for and has a button for each outcome. Real people are
 * told where to find it.
 */
async function standIn(title: string, content: string, buttons: ModalOptions = {}) {
  if (!isDemo) {
    await showModal({ title, content: '此功能请在手机App中使用', confirmText: '确定', showCancel: false })
    throw new PhoneError('cancelled', '已取消')
  }
  const result = await showModal({ title, content, confirmText: '确定', ...buttons })
  if (!result.confirm) throw new PhoneError('cancelled', '已取消')
  return result.content
}

const CONSENT = { confirmText: '同意', cancelText: '拒绝' }

const fail = (): never => {
  throw new PhoneError('failed')
}

const SILENT_PAID = '已付款，无结果'
const SILENT_UNPAID = '未付款，无结果'

/** Plays the provider too: tells the stand-in gateway, if there is one, that the payment was made. */
async function pay(title: string, payment: string) {
  const others = [SILENT_PAID, SILENT_UNPAID]
  const silence = await standIn(title, payment, { confirmText: '支付成功', cancelText: '取消支付', others })
  if (silence !== SILENT_UNPAID) await send(`${pageOrigin()}/gw/pay/notice`, { payment }).catch(() => {})
  if (silence) fail()
}

/** Some files have no type, and only their name tells. */
const chosen = (file: File): ChosenImage => ({
  path: URL.createObjectURL(file),
  uncopied: /(png|gif|webp)$/i.test(file.type || file.name),
})

/** Chrome tells of a closed picture chooser since 113, Safari since 16.4: each is known by what else it learnt then. */
const tellsCancel = () => CSS.supports('transition-timing-function', 'linear(0, 1)') || 'fromAsync' in Array

/** Takes the next button for the cancel. Fields and stars are filled in while an iPhone still prepares the pictures. */
function cancelOnTap(input: HTMLInputElement) {
  const opened = performance.now()
  const onTap = ({ target, timeStamp }: MouseEvent) => {
    if (timeStamp - opened > 1000 && (target as Element).closest(BUTTON)) input.dispatchEvent(new Event('cancel'))
  }
  const end = () => removeEventListener('click', onTap, true)
  for (const event of ['change', 'cancel']) input.addEventListener(event, end)
  addEventListener('click', onTap, true)
}

/** The old way, for Android's in-app browsers, which refuse the new one. The focus stays, and so does the keyboard. */
function copyByCommand(text: string) {
  const copied = document.body.appendChild(document.createElement('span'))
  copied.style.whiteSpace = 'pre'
  copied.textContent = text
  getSelection()?.selectAllChildren(copied)
  const done = document.execCommand('copy')
  copied.remove()
  return done
}

/** WeChat and QQ drop a download without a word. */
const canSave = () => !/MicroMessenger|\bQQ\//.test(userAgent())

export const browserPhone: Phone = {
  payWithWechat: (order) => pay('微信支付', order.prepayid),
  payWithAlipay: (orderInfo) => pay('支付宝', orderInfo),

  hasWechat: async () => true,
  async signInWithWechat() {
    await standIn('微信登录', '使用微信账号登录', CONSENT)
    return { code: 'demo-wechat-code' }
  },
  async signInWithApple() {
    await standIn('Apple登录', '使用Apple账号登录', CONSENT)
    return { identityToken: 'demo-apple-token' }
  },
  async shareToWechat({ scene, title, summary, href, miniProgram }) {
    const lines = [title, summary, miniProgram ? `小程序 ${miniProgram.path}` : href]
    await standIn(scene === 'session' ? '分享到微信' : '分享到朋友圈', lines.filter(Boolean).join('\n'))
  },
  async launchMiniProgram({ id, path }) {
    await standIn('打开小程序', `${id}\n${path}`)
  },

  chooseImages: ({ count, sources }) =>
    new Promise((resolve, reject) => {
      const input = document.createElement('input')
      Object.assign(input, { type: 'file', accept: 'image/*', multiple: count > 1, hidden: true })
      if (!sources.includes('album')) input.capture = 'environment'
      input.onchange = () => resolve([...(input.files ?? [])].slice(0, count).map(chosen))
      input.addEventListener('cancel', () => reject(new PhoneError('cancelled')))
      for (const end of ['change', 'cancel']) input.addEventListener(end, () => input.remove())
      // Safari often tells a field outside the document nothing of its pictures.
      document.body.append(input)
      input.click()
      if (!tellsCancel()) cancelOnTap(input)
    }),
  async saveImage(address) {
    if (address && !canSave()) throw new PhoneError('denied', '请长按图片保存')
    const href = URL.createObjectURL(await download(address).catch(fail))
    Object.assign(document.createElement('a'), { href, download: 'picture' }).click()
    setTimeout(() => URL.revokeObjectURL(href), 10_000)
  },
  async downloadImage(address) {
    const picture = await download(address).catch(() => Promise.reject(new PhoneError('failed', '下载失败')))
    return URL.createObjectURL(picture)
  },
  async shareImage(path) {
    // It is a long press that has led here.
    if (!canSave()) throw new PhoneError('unavailable', '请在浏览器中打开后保存')
    const refused = isDemo && (await standIn('分享图片', '发送给朋友，或保存到相册', { others: ['拒绝相册权限'] }))
    if (refused) throw new PhoneError('denied')
    await browserPhone.saveImage(path)
  },
  scanCode: () => standIn('扫一扫', '输入码的内容', { editable: true }),

  async getLocation() {
    await standIn('获取位置', '使用演示位置：杭州', CONSENT)
    return { latitude: 30.2741, longitude: 120.1551 }
  },
  async openMap({ name, latitude, longitude }) {
    await standIn('地图', `${name}\n${latitude}, ${longitude}`)
  },

  async copy(text) {
    try {
      await navigator.clipboard.writeText(text)
    } catch {
      if (!copyByCommand(text)) fail()
    }
  },
  async call(number) {
    await standIn('拨打电话', number)
  },
  async addContact({ name, phone }) {
    await standIn('添加联系人', `${name}\n${phone}`)
  },

  // A browser asks for itself, at the moment of use.
  requestPermission: async () => 1,
  async openAppSettings() {
    await showModal({ title: '系统设置', content: '打开本应用的权限设置', confirmText: '确定', showCancel: false })
  },
  async openAddress(address) {
    window.open(openable(address), '_blank', 'noopener')
  },
}
