/*
 * Drives the phone services against a scripted bridge and checks how each native answer, refusal
 * or silence ends for a page. `SERVICES` ties a native method to a call that reaches it, so that
 * the tables need to name only the method, the outcome and the handler. `outcomeOf` folds a call's
 * end into one word for comparison. The later groups look closer at visits to other apps, sharing,
 * pictures and the device, mostly at the exact options that the plugins receive.
 */
import { fakeShell, refusal, silence } from '@/testing/shell'
import { describe, expect, it, vi } from 'vitest'
import * as blobs from '../blobs'
import { feedback } from '../feedback'
import { PhoneError, type WechatShare } from '../phone'
import { payWithAlipay } from './alipay'
import { device } from './device'
import { pictures } from './pictures'
import { wechat } from './wechat'

/**
 * The timestamp is a number here, while the plugin is handed text: 17 goes out as '17'.
 */
const ORDER = {
  appid: 'wx1',
  partnerid: '19',
  prepayid: 'P',
  package: 'Sign=WXPay',
  noncestr: 'N',
  timestamp: 17,
  sign: 'S',
}
/**
 * The base for the sharing tests, which lay their own fields over it. Its picture is a web
 * address, so sharing it unchanged involves a download; the entry in `SERVICES` empties the
 * address to leave that out.
 */
const SHARE: WechatShare = { scene: 'session', title: '茶', href: 'https://shop.test/', imageUrl: 'https://pic.test/1' }

/** Each service under the native method that it ends in. */
const SERVICES = {
  'CapacitorWechat.sendPaymentRequest': () => wechat.payWithWechat(ORDER),
  'CapacitorWechat.auth': () => wechat.signInWithWechat(),
  'CapacitorWechat.share': () => wechat.shareToWechat({ ...SHARE, imageUrl: '' }),
  'CapacitorWechat.openMiniProgram': () => wechat.launchMiniProgram({ id: 'gh_1', path: 'pages/a', type: 0 }),
  'Alipay.pay': () => payWithAlipay('order'),
  'SignInWithApple.authorize': () => device.signInWithApple(),
  'Camera.takePhoto': () => pictures.chooseImages({ count: 1, sources: ['camera'] }),
  'Camera.chooseFromGallery': () => pictures.chooseImages({ count: 2, sources: ['album'] }),
  'Media.savePhoto': () => pictures.saveImage('https://pic.test/1.png'),
  'CapacitorBarcodeScanner.scanBarcode': () => pictures.scanCode(),
  'Geolocation.getCurrentPosition': () => device.getLocation(),
  'Contacts.createContact': () => device.addContact({ name: '林', phone: '13800000000' }),
  'Clipboard.write': () => device.copy('text'),
  'AppLauncher.openUrl': () => device.openAddress('https://shop.test/'),
}
/**
 * Taken from the keys, so a table row that names a method without a service does not compile.
 */
type Method = keyof typeof SERVICES

/**
 * An error that is no `PhoneError` comes back as it is. It then equals none of the expected words,
 * and the failed comparison shows the error itself.
 */
const outcomeOf = (work: Promise<unknown>) =>
  work.then(
    () => 'done',
    (error) => (error instanceof PhoneError ? error.reason : error),
  )

// `refusal` takes the message first, then the code. `attempt` looks for its signs in the code and
// turns to the message only where there is no code. Apple's refusal has none, so 1001 is found
// inside the Chinese sentence and means 'cancelled', while 1000 matches nothing and falls through
// to 'failed'. An answer that resolves can still end badly: an empty gallery result counts as
// cancelled, and `completed: false` as unavailable.
it.each<[Method, string, () => unknown]>([
  ['CapacitorWechat.sendPaymentRequest', 'done', () => {}],
  ['CapacitorWechat.sendPaymentRequest', 'cancelled', refusal('User cancelled', '-2')],
  ['CapacitorWechat.sendPaymentRequest', 'cancelled', refusal('User cancelled the WeChat operation.')],
  ['CapacitorWechat.sendPaymentRequest', 'failed', refusal('WeChat error (-1)', '-1')],
  ['CapacitorWechat.sendPaymentRequest', 'failed', refusal('WeChat returned error code -2000.')],
  ['CapacitorWechat.auth', 'cancelled', refusal('Authorization denied', '-4')],
  ['CapacitorWechat.auth', 'cancelled', refusal('Authorization denied.')],
  ['CapacitorWechat.auth', 'failed', () => ({ code: 'of someone else', state: 'guessed' })],
  ['CapacitorWechat.share', 'failed', refusal('Failed to send request to WeChat.')],
  ['Alipay.pay', 'done', () => ({ resultStatus: '9000' })],
  ['Alipay.pay', 'cancelled', () => ({ resultStatus: 6001 })],
  ['Alipay.pay', 'failed', () => ({ resultStatus: '8000' })],
  ['Alipay.pay', 'failed', () => {}],
  ['Alipay.pay', 'unavailable', refusal('"Alipay" plugin is not implemented on ios', 'UNIMPLEMENTED')],
  ['SignInWithApple.authorize', 'cancelled', refusal('未能完成操作。（AuthorizationError错误1001。）')],
  ['SignInWithApple.authorize', 'failed', refusal('AuthorizationError error 1000.')],
  ['Camera.takePhoto', 'cancelled', refusal('', 'OS-PLUG-CAMR-0006')],
  ['Camera.takePhoto', 'denied', refusal('', 'OS-PLUG-CAMR-0003')],
  ['Camera.takePhoto', 'unavailable', refusal('', 'OS-PLUG-CAMR-0007')],
  ['Camera.chooseFromGallery', 'cancelled', refusal('', 'OS-PLUG-CAMR-0020')],
  ['Camera.chooseFromGallery', 'cancelled', () => ({ results: [] })],
  ['Camera.chooseFromGallery', 'denied', refusal('', 'OS-PLUG-CAMR-0005')],
  ['Media.savePhoto', 'denied', refusal('Access to photos not allowed by user', 'accessDenied')],
  ['Media.savePhoto', 'failed', refusal('Download failed', 'downloadError')],
  ['CapacitorBarcodeScanner.scanBarcode', 'cancelled', refusal('', 'OS-PLUG-BARC-0006')],
  ['CapacitorBarcodeScanner.scanBarcode', 'denied', refusal('', 'OS-PLUG-BARC-0007')],
  ['Geolocation.getCurrentPosition', 'denied', refusal('', 'OS-PLUG-GLOC-0003')],
  ['Geolocation.getCurrentPosition', 'unavailable', refusal('', 'OS-PLUG-GLOC-0007')],
  ['Geolocation.getCurrentPosition', 'failed', refusal('', 'OS-PLUG-GLOC-0002')],
  ['Contacts.createContact', 'denied', refusal('Permission is required to access contacts.')],
  ['Clipboard.write', 'failed', refusal('Problem getting a reference to the system clipboard')],
  ['AppLauncher.openUrl', 'unavailable', () => ({ completed: false })],
])('%s ends as %s (%#)', async (method, outcome, handler) => {
  // As iOS, `saveImage` passes no album and makes none of the album calls, so scripting the save
  // alone is enough.
  const native = fakeShell({ [method]: handler }, 'ios')
  expect(await outcomeOf(SERVICES[method]())).toBe(outcome)
  // One call shows that the outcome came from the scripted answer and not from an earlier failure,
  // and that nothing was tried twice. A location that times out would break this, as `getLocation`
  // then asks again; it has its own test below.
  expect(native.sent(method)).toHaveLength(1)
})

describe('a visit to another app', () => {
  // The second entry is how a visit ends when no answer comes. It differs by service: an
  // unanswered payment must not pass for a success, whereas a share or an opened mini program
  // counts as done. Alipay joins only the second table, because the first one is about WeChat
  // being installed.
  const visits: [Method, string][] = [
    ['CapacitorWechat.sendPaymentRequest', 'failed'],
    ['CapacitorWechat.auth', 'cancelled'],
    ['CapacitorWechat.share', 'done'],
    ['CapacitorWechat.openMiniProgram', 'done'],
  ]

  it.each(visits)('%s is unavailable without WeChat', async (method) => {
    const native = fakeShell({ 'CapacitorWechat.isInstalled': () => ({ installed: false }) })
    expect(await outcomeOf(SERVICES[method]())).toBe('unavailable')
    // The check comes before the call, so WeChat's own method is never reached.
    expect(native.sent(method)).toEqual([])
  })

  it.each<[Method, string]>([...visits, ['Alipay.pay', 'failed']])(
    '%s ends as %s once the user is back for good without an answer',
    async (method, outcome) => {
      // Set before the service starts, so that the grace timer is created on the fake clock.
      vi.useFakeTimers()
      fakeShell({ [method]: silence })
      const ended = vi.fn()
      // Not awaited, since the call must stay open while the events below are played.
      void outcomeOf(SERVICES[method]()).then(ended)
      // Moves no time, but lets waiting promises run, so that the listeners for pause and resume
      // are in place before the first event.
      await vi.advanceTimersByTimeAsync(0)
      // The resume in the middle starts the grace of 3000 ms and the second pause stops it again.
      // Without that stop, the ten minutes below would end the visit while the user is still away.
      for (const event of ['pause', 'resume', 'pause']) nativeEvent(event)
      await vi.advanceTimersByTimeAsync(600_000)
      expect(ended).not.toHaveBeenCalled()
      nativeEvent('resume')
      // Just the length of the grace, counted from the last resume.
      await vi.advanceTimersByTimeAsync(3000)
      expect(ended).toHaveBeenCalledWith(outcome)
    },
  )

  it('takes a payment whose answer comes just after the return', async () => {
    vi.useFakeTimers()
    // The answer comes 1000 ms after the call, well within the grace of 3000 ms that the resume
    // starts.
    const native = fakeShell({
      'CapacitorWechat.sendPaymentRequest': () => new Promise((paid) => setTimeout(paid, 1000)),
    })
    const outcome = outcomeOf(wechat.payWithWechat(ORDER))
    await vi.advanceTimersByTimeAsync(0)
    nativeEvent('resume')
    // Runs past both the answer and the end of the grace, so a giving up that came later would
    // have had its chance to spoil the outcome.
    await vi.advanceTimersByTimeAsync(5000)
    expect(await outcome).toBe('done')
    // The order's lower-case names become the plugin's own spelling, and `appid` is not passed on.
    expect(native.sent('CapacitorWechat.sendPaymentRequest')).toEqual([
      { partnerId: '19', prepayId: 'P', package: 'Sign=WXPay', nonceStr: 'N', timeStamp: '17', sign: 'S' },
    ])
  })

  it('brings back the codes of a sign-in', async () => {
    // The handler echoes the state it was given. The table above has the opposite case, where a
    // code with a foreign state is refused.
    fakeShell({
      'CapacitorWechat.auth': ({ state }) => ({ code: 'C', state }),
      'SignInWithApple.authorize': () => ({ response: { identityToken: 'I', email: 'a@b.test' } }),
    })
    expect(await wechat.signInWithWechat()).toEqual({ code: 'C' })
    // The e-mail address in Apple's response goes no further than the service.
    expect(await device.signInWithApple()).toEqual({ identityToken: 'I' })
  })
})

describe('sharing', () => {
  const miniProgram = { id: 'gh_1', path: 'pages/a' }

  // Each row lays its fields over `SHARE` and names the part of the message that matters. A
  // session is scene 0 and the timeline scene 1. The timeline gets a plain link even when a mini
  // program is given. The long title is cut to 120 whole emoji; each takes two UTF-16 units, so a
  // cut must not fall inside a pair.
  it.each<[Partial<WechatShare>, object]>([
    [{}, { type: 'link', scene: 0, link: SHARE.href, thumbUrl: 'data:image/jpeg;base64,c21hbGw=' }],
    [{ miniProgram }, { type: 'miniprogram', miniProgramUsername: 'gh_1', miniProgramWebPageUrl: SHARE.href }],
    [
      { miniProgram, scene: 'timeline' },
      { type: 'link', scene: 1 },
    ],
    [{ title: '🍵'.repeat(200) }, { title: '🍵'.repeat(120) }],
  ])('sends what WeChat takes (%#)', async (share, message) => {
    // The download gives "large" in base64 and the replaced `shrink` gives "small". The expected
    // thumbnail, `c21hbGw=`, is "small", which shows that the reduced picture is sent and not the
    // download.
    const native = fakeShell({ 'CapacitorHttp.request': () => ({ data: 'bGFyZ2U=' }) })
    vi.spyOn(blobs, 'shrink').mockResolvedValue(new Blob(['small'], { type: 'image/jpeg' }))
    await wechat.shareToWechat({ ...SHARE, ...share })
    expect(native.sent('CapacitorWechat.share')).toMatchObject([message])
  })

  it('goes on without a picture that does not load', async () => {
    const native = fakeShell({ 'CapacitorHttp.request': refusal('no route to host') })
    await wechat.shareToWechat(SHARE)
    expect(native.sent('CapacitorWechat.share')).toMatchObject([{ link: SHARE.href, thumbUrl: undefined }])
  })
})

describe('pictures', () => {
  it('asks for the source, and keeps to the count', async () => {
    // One more than the count of 2, as a picker that knows no limit may return. The cut in `pick`
    // drops 'c'.
    const results = [{ webPath: 'a', thumbnail: 'c21hbGw=' }, { webPath: 'b' }, { webPath: 'c' }]
    fakeShell({ 'Camera.chooseFromGallery': () => ({ results }) })
    const choose = async (index: number) => {
      // Left pending, because the service waits for the sheet that this function has to answer.
      // The sheet is already open when the call returns, as nothing before it awaits.
      const paths = pictures.chooseImages({ count: 2, sources: ['camera', 'album'] })
      expect(feedback.sheet?.names).toEqual(['拍摄', '从相册选择'])
      feedback.sheet!.finish(index)
      return paths
    }
    expect(await choose(1)).toEqual([{ path: 'a', thumbnail: 'data:image/jpeg;base64,c21hbGw=' }, { path: 'b' }])
    // Index -1 finds no source, so nothing is picked, and the empty list ends as 'cancelled'.
    expect(await outcomeOf(choose(-1))).toBe('cancelled')
  })

  it("saves into Android's existing album, and reads for the plugin what only the web view can", async () => {
    // `ownAlbum` swallows this refusal and goes on to join the albums' path and the app's name.
    const native = fakeShell({
      'Media.createAlbum': refusal('Album already exists', 'filesystemError'),
      'Media.getAlbumsPath': () => ({ path: '/media' }),
    })
    vi.stubGlobal('fetch', async () => new Response(new Blob(['poster'], { type: 'image/png' })))
    await pictures.saveImage('http://pic.test/1.png')
    await pictures.saveImage('blob:poster')
    // The web address goes to the plugin unread, only raised to https. The `blob:` address means
    // nothing outside the web view, so its bytes travel inside a data URL; `cG9zdGVy` is "poster".
    expect(native.sent('Media.savePhoto')).toEqual([
      { path: 'https://pic.test/1.png', albumIdentifier: '/media/Quorin' },
      { path: 'data:image/png;base64,cG9zdGVy', albumIdentifier: '/media/Quorin' },
    ])
  })

  it('shares a picture as a file in the cache, and takes a closed sheet for a cancel', async () => {
    vi.stubGlobal('fetch', async () => ({ ok: true, blob: async () => new Blob(['poster']) }))
    const native = fakeShell({
      'Filesystem.writeFile': () => ({ uri: 'file:///cache/shared.jpg' }),
      'Share.share': refusal('Share canceled'),
    })
    expect(await outcomeOf(pictures.shareImage('blob:poster'))).toBe('cancelled')
    // Bare base64: the part of the data URL up to the comma has been cut off.
    expect(native.sent('Filesystem.writeFile')).toMatchObject([{ directory: 'CACHE', data: 'cG9zdGVy' }])
    // The address is the one that the write returned, so the file must be written before the sheet
    // opens.
    expect(native.sent('Share.share')).toEqual([{ files: ['file:///cache/shared.jpg'] }])
  })

  it("scans without Google's services", async () => {
    const native = fakeShell({ 'CapacitorBarcodeScanner.scanBarcode': () => ({ ScanResult: '42' }) })
    expect(await pictures.scanCode()).toBe('42')
    expect(native.sent('CapacitorBarcodeScanner.scanBarcode')).toMatchObject([
      { android: { scanningLibrary: 'zxing' } },
    ])
  })
})

describe('the device', () => {
  it.each([
    ['granted', 1],
    ['prompt-with-rationale', 0],
    ['denied', -1],
  ])('answers a camera permission that is %s with %i', async (camera, answer) => {
    const native = fakeShell({ 'Camera.requestPermissions': () => ({ camera }) })
    expect(await device.requestPermission('CAMERA')).toBe(answer)
    // Names other than 'CAMERA' are answered with 1 without asking the system, which is why one
    // request is expected below and not two.
    expect(await device.requestPermission('WRITE_EXTERNAL_STORAGE')).toBe(1)
    expect(native.sent('Camera.requestPermissions')).toEqual([{ permissions: ['camera'] }])
  })

  it.each([
    ['Beijing', { latitude: 39.915, longitude: 116.404 }, { latitude: 39.9164, longitude: 116.41024 }],
    ['Paris', { latitude: 48.85, longitude: 2.35 }, { latitude: 48.85, longitude: 2.35 }],
  ])('gives the place in %s as GCJ-02', async (_name, coords, place) => {
    fakeShell({ 'Geolocation.getCurrentPosition': () => ({ coords }) })
    const { latitude, longitude } = await device.getLocation()
    // Four digits allow a difference of less than 0.00005 degrees. Beijing moves by about 0.0014
    // and 0.0062 degrees, so a missing shift would show. Paris stays put, since GCJ-02 shifts
    // places in China only.
    expect(latitude).toBeCloseTo(place.latitude, 4)
    expect(longitude).toBeCloseTo(place.longitude, 4)
  })

  it('falls back on a recent place where none comes in time', async () => {
    // The first request accepts a place up to 60,000 ms old and the second one up to 1,800,000 ms.
    // The bound between them lets the first time out and the second succeed.
    fakeShell({
      'Geolocation.getCurrentPosition': ({ maximumAge }) =>
        Number(maximumAge) < 1_000_000
          ? refusal('', 'OS-PLUG-GLOC-0010')()
          : { coords: { latitude: 48, longitude: 2 } },
    })
    expect(await device.getLocation()).toEqual({ latitude: 48, longitude: 2 })
  })

  const openMap = () => device.openMap({ name: 'A&B', latitude: 30, longitude: 120 })
  // In the number, 转 becomes a comma, the dialler's pause before an extension, and brackets,
  // space, hyphen and `#` fall away. The two maps take the coordinates in opposite order: 120,30
  // for Amap and 30,120 for Apple. `openAppSettings` is passed without its object, so it must not
  // use `this`.
  it.each<['android' | 'ios', string, () => Promise<void>]>([
    ['android', 'tel:057188880000,12', () => device.call('(0571) 8888-0000转12#')],
    ['android', 'https://uri.amap.com/marker?position=120%2C30&name=A%26B&callnative=1', openMap],
    ['ios', 'https://maps.apple.com/?ll=30%2C120&q=A%26B', openMap],
    ['ios', 'app-settings:', device.openAppSettings],
    ['ios', 'itms-apps://apps.test/1', () => device.openAddress('itms-apps://apps.test/1')],
  ])('on %s opens %s', async (platform, url, open) => {
    const native = fakeShell({}, platform)
    await open()
    expect(native.sent('AppLauncher.openUrl')).toEqual([{ url }])
  })

  it("opens the app's page in Android's settings", async () => {
    // Without a platform the shell acts as Android, which sends `openAppSettings` to the settings
    // plugin instead of the launcher.
    const native = fakeShell()
    await device.openAppSettings()
    expect(native.sent('NativeSettings.openAndroid')).toEqual([{ option: 'application_details' }])
  })

  it.each(['intent://x', 'com.other.app', 'file:///etc/hosts', 'tel:110'])(
    'refuses the address %s',
    async (address) => {
      const native = fakeShell()
      // `openAddress` is async so that a refusal thrown while the address is checked arrives as a
      // rejection. `tel:110` is refused here although `call` opens `tel:` addresses, because
      // `call` builds its own and goes to `launch` directly.
      expect(await outcomeOf(device.openAddress(address))).toBe('denied')
      expect(native.sent('AppLauncher.openUrl')).toEqual([])
    },
  )
})
