import { createPinia, defineStore } from 'pinia'
import type { Numeric } from '@/api'
import { showModal } from '@/platform/feedback'
import { log } from '@/platform/log'
import { phone, PhoneError, type Permission, type PermissionAnswer } from '@/platform/phone'
import { storage } from '@/platform/storage'
import { systemInfo } from '@/platform/system'
import { mapping, type PermissionNotice } from './permissions'

declare module '@/platform/storage' {
  interface StorageKeys {
    nCart: Numeric[]
  }
}

interface SaleCard {
  secGoodsId?: Numeric
  activity_id?: Numeric
  platform_activities_id?: Numeric
}

const state = () => ({
  CAMERA: false,
  WRITE_EXTERNAL_STORAGE: false,
  CALL_PHONE: false,
  isIos: systemInfo().osName === 'ios',
  mapping,
  /** The explanation on screen while Android asks for a permission. */
  permissionNotice: null as PermissionNotice | null,

  // the launch
  PLXR_API_URL: '',
  skinId: '',
  SHOP_NAME: '',
  shop_logo: '',

  // the user
  access_id: '',
  user_phone: '',

  // browsing
  pro_id: '' as Numeric,

  // cart, checkout and orders
  cart_id: [] as Numeric[] | string,
  /** A visitor's cart is asked for with these lines, so they outlast the app. */
  nCart: [] as Numeric[],
  cart_num: 0,
  address_id: '' as Numeric,
  address_id_def: '' as Numeric,
  /** The tab that an order list opens on. */
  status: '' as Numeric,
  /** The flash sale's card that was tapped last. */
  seckilldata: null as SaleCard | null,

  // auctions
  bindding_num: '' as Numeric,
  bind_status: '' as Numeric,
  bind_promise: '' as Numeric,
  head_id: '' as Numeric,

  // the user's own store
  shop_id: '' as Numeric,
  goodsDetail: '',
  /** `goodsDetail` waits for the product editor to take it. */
  detaiFlag: false,
  chooseProFlag: false,
  /** From the amount page to the cashier's. */
  setMoneyObj: {} as { money?: string; remark?: string },
})

type State = ReturnType<typeof state>

const setter = <K extends keyof State>(field: K) =>
  function (this: State, value: State[K]) {
    this[field] = value
  }

const mutations = {
  SET_CAMERA: setter('CAMERA'),
  SET_WRITE_EXTERNAL_STORAGE: setter('WRITE_EXTERNAL_STORAGE'),
  SET_CALL_PHONE: setter('CALL_PHONE'),
  setMoney: setter('setMoneyObj'),
  setchooseProFlag: setter('chooseProFlag'),
  setseckilldata: setter('seckilldata'),
  SET_ACCESS_ID: setter('access_id'),
  SET_CART_ID: setter('cart_id'),
  SET_USER_PHONE: setter('user_phone'),
  SET_PRO_ID: setter('pro_id'),
  SET_ADDRESS_ID: setter('address_id'),
  SET_STATUS: setter('status'),
  SET_BINDDING_NUM: setter('bindding_num'),
  SET_BIND_STATUS: setter('bind_status'),
  SET_BIND_PPOMISE: setter('bind_promise'),
  SET_HEAD_ID: setter('head_id'),
  SET_CART_NUM: setter('cart_num'),
  SET_SKIN_ID: setter('skinId'),
  SET_SHOP_LOGO: setter('shop_logo'),
}

const useStore = defineStore('app', {
  state,
  actions: {
    ...mutations,

    SET_NCART(ids: Numeric[]) {
      this.nCart = ids
      // A user's cart is known to the server, and would only grow here.
      if (!storage.get('access_id')) storage.set('nCart', ids)
    },
    /** A visitor's tabs share one cart: what another one has added or removed counts here too. */
    knownLines() {
      if (!storage.get('access_id')) this.nCart = storage.get('nCart') || []
      return this.nCart
    },
    rememberCartLine(id: Numeric | undefined) {
      const lines = this.knownLines()
      if (id && !lines.some((known) => String(known) === String(id))) this.SET_NCART([...lines, id])
    },
    emptyCart() {
      this.$patch({ cart_id: [], nCart: [], cart_num: 0 })
      storage.remove('nCart')
    },

    /** Android's stores want the reason on screen while the system asks. iOS asks by itself, at the moment of use. */
    async requestPermissions(name: Permission): Promise<PermissionAnswer | { code: Numeric; message: string }> {
      if (this.isIos) return 1
      const notice = this.nativeObjView(name)
      if (!this[name]) notice.show()

      const result = await phone.requestPermission(name).catch((error: Error) => {
        const failure = { code: error instanceof PhoneError ? error.code : 'failed', message: error.message }
        log(`申请权限错误：${failure.code} = ${failure.message}`)
        return failure
      })
      this[mapping[name].methods](result === 1)

      if (result === 1 || result === 0) notice.close()
      else {
        const refusal = { title: '提示', content: '操作权限已被拒绝，请手动前往设置', confirmText: '立即设置' }
        void showModal(refusal).then(({ confirm }) => {
          notice.close()
          if (confirm) void this.gotoAppPermissionSetting()
        })
      }
      return result
    },
    nativeObjView(name: Permission): { show(): void; close(): void } {
      return {
        show: () => (this.permissionNotice = mapping[name]),
        close: () => (this.permissionNotice = null),
      }
    },
    async gotoAppPermissionSetting() {
      await phone.openAppSettings().catch(() => log('settings did not open'))
    },
  },
})

export const pinia = createPinia()

/** Hand-over values between pages, the token and the launch's values. A restart empties it; `nCart` comes back from storage. */
export const store = useStore(pinia)
