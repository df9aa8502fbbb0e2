import { App } from '@capacitor/app'
import { SplashScreen } from '@capacitor/splash-screen'
import { watch } from 'vue'
import { frameOnly } from '../frames'
import { useTransport } from '../http'
import { navigateTo, pressBack, redirectTo, resolveRoute, stack } from '../pages'
import { enterBackground, enterForeground } from '../pages/background'
import { isTopLevel, settingsOf } from '../pages/navigation'
import { usePhone } from '../phone'
import { useStorageBackend } from '../storage'
import { amendSystemInfo } from '../system'
import { payWithAlipay } from './alipay'
import { device } from './device'
import { nativeTransport } from './http'
import { pictures } from './pictures'
import { isIos } from './plugin'
import { openStorage } from './storage'
import { wechat } from './wechat'

export async function startShell(ownAddresses: string[]) {
  // On iOS the bridge takes messages from any frame and runs their callback in the app's own, next to the token.
  if (isIos()) frameOnly(ownAddresses)
  const [storage, app] = await Promise.all([openStorage(), App.getInfo()])
  useStorageBackend(storage)
  useTransport(nativeTransport)
  usePhone({ ...device, ...pictures, ...wechat, payWithAlipay })
  amendSystemInfo({
    native: true,
    osName: isIos() ? 'ios' : 'android',
    appName: app.name,
    versionName: app.version,
    versionCode: Number(app.build),
  })

  void App.addListener('backButton', () => pressBack() || App.exitApp())
  void App.addListener('pause', enterBackground)
  void App.addListener('resume', enterForeground)
  watch(() => stack.length, onEntryPageDrawn, { once: true, flush: 'post' })
}

function onEntryPageDrawn() {
  void SplashScreen.hide()
  // The shell keeps the link that started the app until someone listens.
  void App.addListener('appUrlOpen', ({ url }) => openLink(url))
}

/** Anyone can send a link. It may name a page that is made for links, but hand it neither a token nor an address. */
function openLink(url: string) {
  const path = /^https:\/\/.*?(\/pages[A-Z]?\/.*)/.exec(url)?.[1]
  const target = path && resolveRoute(path)
  if (!target || 'access_id' in target.query || 'url' in target.query) return
  const { link } = settingsOf(target.route)
  if (!link || (typeof link === 'string' && !target.query[link])) return
  // Only a tab that stands alone gives way, to another tab: a half-written form or a payment that is out stays open.
  const isAlone = stack.length < 2 && [target, ...stack].every(({ route }) => isTopLevel(route))
  void (isAlone ? redirectTo : navigateTo)(target.route, target.query)
}
