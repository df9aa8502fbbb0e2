import { CapacitorWechat, type WechatShareOptions } from '@capgo/capacitor-wechat'
import { shrink, toDataUrl } from '../blobs'
import { PhoneError, type Phone, type WechatShare } from '../phone'
import { isWebAddress } from '../url'
import { nativeRequest } from './http'
import { attempt, endIn, failure, inOtherApp, type Signs } from './plugin'

// Android gives WeChat's code, iOS only a message. Code -4 is the "拒绝" button of the sign-in page.
const WECHAT: Signs = { cancelled: /^-[24]$|^User cancelled|^Authorization denied/ }

const hasWechat = () =>
  CapacitorWechat.isInstalled().then(
    ({ installed }) => installed,
    () => false,
  )

async function inWechat<T>(call: () => Promise<T>, unanswered: () => T) {
  if (!(await hasWechat())) throw new PhoneError('unavailable', '请先安装微信')
  return attempt(() => inOtherApp(call, unanswered), WECHAT)
}

export const wechat = {
  hasWechat,

  payWithWechat: (order) =>
    inWechat(
      () =>
        // The plugin reads texts only, and a server may send any of these as a number.
        CapacitorWechat.sendPaymentRequest({
          partnerId: String(order.partnerid),
          prepayId: order.prepayid,
          package: order.package,
          nonceStr: String(order.noncestr),
          timeStamp: String(order.timestamp),
          sign: order.sign,
        }),
      endIn('failed'),
    ),

  async signInWithWechat() {
    // Any app can call the entry that takes WeChat's answers; only WeChat knows this.
    const state = crypto.getRandomValues(new Uint32Array(4)).join('')
    const answer = await inWechat(() => CapacitorWechat.auth({ scope: 'snsapi_userinfo', state }), endIn('cancelled'))
    if (!answer.code || answer.state !== state) throw failure('failed')
    return { code: answer.code }
  },

  async shareToWechat(share) {
    const message = await shareMessage(share)
    // Whoever stays in WeChat after sending brings no answer back.
    await inWechat(
      () => CapacitorWechat.share(message),
      () => {},
    )
  },

  async launchMiniProgram({ id, path, type }) {
    // Most mini programs never answer.
    await inWechat(
      () => CapacitorWechat.openMiniProgram({ username: id, path, type }),
      () => ({}),
    )
  },
} satisfies Partial<Phone>

async function shareMessage({
  scene,
  title,
  summary,
  href,
  imageUrl,
  miniProgram,
}: WechatShare): Promise<WechatShareOptions> {
  // WeChat refuses a message whose title passes 512 bytes or whose description passes 1024.
  const texts = { title: cut(title, 120), description: cut(summary, 250) }
  // Moments take no cards.
  if (!miniProgram || scene === 'timeline') {
    const thumbUrl = await thumbnail(imageUrl, 200 * 200)
    return { ...texts, type: 'link', scene: scene === 'session' ? 0 : 1, link: href, thumbUrl }
  }
  return {
    ...texts,
    type: 'miniprogram',
    scene: 0,
    miniProgramUsername: miniProgram.id,
    miniProgramPath: miniProgram.path,
    miniProgramWebPageUrl: href,
    thumbUrl: await thumbnail(imageUrl, 500 * 400),
  }
}

const cut = (text: string | undefined, length: number) => [...(text ?? '')].slice(0, length).join('')

/** The plugin would give up the whole message over a picture that is too large or does not load. */
async function thumbnail(address: string | undefined, pixels: number) {
  if (!isWebAddress(address)) return undefined
  try {
    // Fetched natively, since a canvas gives nothing back of another origin's picture.
    const { data: base64 } = await nativeRequest(
      { url: address.replace(/^http:/i, 'https:'), method: 'GET', responseType: 'blob' },
      5000,
    )
    return await toDataUrl(await shrink(`data:image/jpeg;base64,${base64}`, pixels))
  } catch {
    return undefined
  }
}
