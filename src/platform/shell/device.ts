import { SignInWithApple } from '@capacitor-community/apple-sign-in'
import { Contacts, EmailType, PhoneType } from '@capacitor-community/contacts'
import { AppLauncher } from '@capacitor/app-launcher'
import { Camera } from '@capacitor/camera'
import { Clipboard } from '@capacitor/clipboard'
import { Geolocation } from '@capacitor/geolocation'
import { AndroidSettings, NativeSettings } from 'capacitor-native-settings'
import gcoord from 'gcoord'
import type { Phone, PhoneFailure } from '../phone'
import { openable } from '../phone/address'
import { withQuery } from '../url'
import { attempt, failure, isIos, type Signs } from './plugin'

const TIMED_OUT = /GLOC-0010/
const LOCATION: Signs = { denied: /GLOC-000[389]/, unavailable: /GLOC-00(07|17)/ }

async function launch(url: string, refusal: PhoneFailure = 'unavailable') {
  const { completed } = await attempt(() => AppLauncher.openUrl({ url }))
  if (!completed) throw failure(refusal)
}

export const device = {
  signInWithApple: () =>
    attempt(
      async () => {
        // The two addresses matter in a browser only.
        const { response } = await SignInWithApple.authorize({ clientId: '', redirectURI: '', scopes: 'email name' })
        return { identityToken: response.identityToken }
      },
      // The system's message is in the user's language; its number is not.
      { cancelled: /1001/ },
    ),

  getLocation: () =>
    attempt(async () => {
      const here = { enableHighAccuracy: true, timeout: 15_000, maximumAge: 60_000 }
      const { coords } = await Geolocation.getCurrentPosition(here).catch((error) => {
        if (!TIMED_OUT.test(error.code)) throw error
        // Up to Android 11, without Google's services, only the satellites are asked, which nobody receives indoors.
        return Geolocation.getCurrentPosition({ timeout: 3000, maximumAge: 30 * 60_000 })
      })
      const [longitude, latitude] = gcoord.transform([coords.longitude, coords.latitude], gcoord.WGS84, gcoord.GCJ02)
      return { latitude, longitude }
    }, LOCATION),

  // Both maps take GCJ-02, which the apps behind a "geo:" address do not agree on.
  openMap: ({ name, latitude, longitude }) =>
    launch(
      isIos()
        ? withQuery('https://maps.apple.com/', { ll: `${latitude},${longitude}`, q: name })
        : withQuery('https://uri.amap.com/marker', { position: `${longitude},${latitude}`, name, callnative: 1 }),
    ),

  copy: (text) => attempt(() => Clipboard.write({ string: String(text) })),

  async call(number) {
    const digits = String(number)
      .replace(/转/, ',')
      .replace(/[^\d+,]/g, '')
    if (!digits) throw failure('failed')
    // iOS asks before it dials, and reports a "no" as an address that did not open.
    await launch(`tel:${digits}`, isIos() ? 'cancelled' : 'unavailable')
  },

  async addContact({ name, phone, company, email }) {
    const contact = {
      name: { given: name },
      phones: [{ type: PhoneType.Mobile, number: String(phone) }],
      ...(company && { organization: { company } }),
      ...(email && { emails: [{ type: EmailType.Work, address: email }] }),
    }
    await attempt(() => Contacts.createContact({ contact }), { denied: /^Permission is required/ })
  },

  async requestPermission(name) {
    // The system's picker, the app's own album and the dialler need no permission.
    if (name !== 'CAMERA') return 1
    const { camera } = await attempt(() => Camera.requestPermissions({ permissions: ['camera'] }))
    return camera === 'granted' ? 1 : camera === 'denied' ? -1 : 0
  },

  async openAppSettings() {
    if (isIos()) await launch('app-settings:')
    else await attempt(() => NativeSettings.openAndroid({ option: AndroidSettings.ApplicationDetails }))
  },

  openAddress: async (address) => launch(openable(address)),
} satisfies Partial<Phone>
