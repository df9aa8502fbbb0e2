import { readFileSync } from 'node:fs'
import type { CapacitorConfig } from '@capacitor/cli'
import { readTenant } from './scripts/phone/tenant.js'

const tenant = readTenant()
const { dependencies } = JSON.parse(readFileSync('package.json', 'utf8'))
const allPluginsBut = (name: string) => Object.keys(dependencies).filter((other) => other !== name)

const config: CapacitorConfig = {
  appId: tenant.appId,
  appName: tenant.appName,
  webDir: 'dist-phone',
  backgroundColor: '#ffffff',
  appendUserAgent: 'QuorinApp',
  // The bridge's log quotes every plugin call, and with it tokens and passwords.
  loggingBehavior: 'none',
  server: { cleartext: false, allowNavigation: [] },
  android: { includePlugins: allPluginsBut('@capacitor-community/apple-sign-in') },
  ios: {
    // Its iOS side holds private addresses of the system, which the App Store's review refuses.
    includePlugins: allPluginsBut('capacitor-native-settings'),
    preferredContentMode: 'mobile',
    allowsLinkPreview: false,
  },
  plugins: {
    // From Android 12 on a fade resets the look of the system's bars, and can crash a launch that is left and returned to.
    SplashScreen: { launchAutoHide: false, launchFadeOutDuration: 0, showSpinner: false },
    SystemBars: { style: 'LIGHT', insetsHandling: 'native', initialViewportFitValueHint: 'cover' },
    CapacitorWechat: { appId: tenant.wechatId, universalLink: tenant.universalLink },
  },
}

export default config
