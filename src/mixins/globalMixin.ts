/*
 * Gives components their common members in two ways. Those that do not depend on the component sit
 * in `shared` and are put on the app's global properties once. Those that need the calling
 * component as `this`, the sign-in gate and navigation, come through a mixin, which also records
 * who referred the visitor when a page loads. The plugin at the end installs both.
 */
import type { ComponentOptions, Plugin } from 'vue'
import { TVN_ROOT_VERSION_URL } from '@/common/addresses'
import { checkUpdate } from '@/common/check-update'
import { dateFormat, GMTConvert, GMTConvertYMD, GMTConvertYMDHM } from '@/common/dates'
import { isLogin, type GateHost } from '@/common/gate'
import { globalData } from '@/common/globalData'
import { navigator } from '@/common/navigator'
import { keepReferrer } from '@/common/session'
import { currentSkinId } from '@/common/skins'
import { TolvaneCommon } from '@/common/tolvaneCommon'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { log } from '@/platform/log'
import { redirectTo, type Destination } from '@/platform/pages'
import { settingsOf } from '@/platform/pages/navigation'
import { phone } from '@/platform/phone'
import { storage } from '@/platform/storage'
import { store } from '@/store'

/** Members that are the same for every component. They exist once, so a list of a thousand cards pays nothing. */
const shared = {
  $store: store,
  TolvaneCommon,
  language,
  niming: `${TVN_ROOT_VERSION_URL}images/icon1/landing_logo2x.png`,

  // A getter, so that a sign-in shows at the next read. An empty token in the store falls back to
  // the stored one.
  get access_id(): string {
    return store.access_id || storage.get('access_id')
  },
  get hasGrade() {
    return storage.get('hasGrade')
  },
  get appVersion() {
    return globalData.appVersion
  },
  get pageSkinId() {
    return currentSkinId()
  },

  dateFormat,
  GMTConvert,
  GMTConvertYMD,
  GMTConvertYMDHM,
  checkUpdate,
  // The wrappers drop their arguments, so a click event from a template does not reach the
  // navigator.
  navToHome: () => navigator.toHome(),
  navBack: () => navigator.back(),
  navSwitchTab: (route: Destination) => redirectTo(route),

  /** Customer service lives in the tenant's mini program. */
  async appToKF() {
    const service = { id: globalData.ORIGINID, path: '/pages/tabBar/home?isKF=1', type: 0 } as const
    // Without WeChat there is nothing to launch, so the user gets a toast and the method ends
    // here.
    if (!(await phone.hasWechat())) return toast('请先安装微信')
    // A failed launch is logged and swallowed; the returned promise still fulfils.
    await phone.launchMiniProgram(service).catch(() => log('service not opened'))
  },
}

interface OwnMembers {
  /** Runs `callback` behind the sign-in gate, and settles when it has. */
  isLogin(callback?: () => unknown): Promise<void>
  navTo(route: Destination, needsLogin?: boolean, page?: GateHost): Promise<void>
}

/**
 * Makes the members known to the type checker in templates and on `this`. `Shared` is derived from
 * the object, so a new member there needs no second declaration.
 */
declare module 'vue' {
  interface ComponentCustomProperties extends Shared, OwnMembers {}
}

type Shared = typeof shared

export const globalMixin: ComponentOptions = {
  onLoad({ fatherId, isfx }) {
    // Nothing is recorded without a `fatherId`, nor on routes whose settings carry
    // `keepsReferrer`.
    if (!fatherId || settingsOf(this.$page.route).keepsReferrer) return
    keepReferrer(fatherId)
    TolvaneCommon.bindPID(isfx, fatherId)
  },
  methods: {
    isLogin(callback) {
      // This calls the imported function, not the method itself: a method's name is reachable only
      // through `this`.
      return isLogin(this, callback)
    },
    navTo(route, needsLogin, page) {
      // Without an explicit `page`, the calling component is the host of the sign-in gate.
      return navigator.to(route, needsLogin, page ?? this)
    },
  } satisfies OwnMembers & ThisType<GateHost>,
}

export const globalMixinPlugin: Plugin = (app) => {
  // Copying the descriptors keeps the getters alive. `Object.assign` would read each one once, and
  // `access_id` would stay at its value from installation.
  Object.defineProperties(app.config.globalProperties, Object.getOwnPropertyDescriptors(shared))
  app.mixin(globalMixin)
}
