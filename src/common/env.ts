import { isDemo } from '@/platform/demo'
import { pageOrigin } from '@/platform/url'

export interface EnvVersion {
  name: string
  value: 'stable' | 'trail'
  disable?: boolean
}

declare module '@/platform/storage' {
  interface StorageKeys {
    envVersion: EnvVersion['value']
  }
}

export interface TenantConfig {
  /** The mini-program app id, by which the gateway finds the store. */
  appId: string
  /** The mini-program account id. */
  ORIGINID: string
  AppleID: string
  /** The API origin, without a trailing slash. */
  ADDRESS: string
  /** Read by the standalone agreement pages only; the app learns its store at launch. */
  STORE_ID: number
  /** Use the trial gateway and offer the login page's environment picker. */
  version?: boolean
  envVersions?: EnvVersion[][]
}

const env = import.meta.env

const tenant: TenantConfig = {
  appId: env.VITE_APP_ID || 'wx-demo-mall',
  ORIGINID: env.VITE_ORIGINID || 'gh_demo_mall',
  AppleID: env.VITE_APPLE_ID || '0000000000',
  ADDRESS: env.VITE_ADDRESS || pageOrigin(),
  STORE_ID: Number(env.VITE_STORE_ID || 1),
}

export const allConfig = {
  demo: {
    ...tenant,
    version: env.VITE_TRIAL === 'true',
    envVersions: [
      [
        { name: '正式环境', value: 'stable', disable: true },
        { name: '体验环境', value: 'trail' },
      ],
    ],
  },
  release: tenant,
} satisfies Record<string, TenantConfig>

export const envKey = env.VITE_TENANT === 'release' ? 'release' : 'demo'
export const config: TenantConfig = allConfig[envKey]

/** The operator's root origin: fixed pictures and the fallback gateway. */
export const rootOrigin: string = env.VITE_ROOT_URL || config.ADDRESS

/** The store's web app, on which shared links land. */
export const webBase = new URL('#/', env.VITE_H5_URL || pageOrigin()).href

const demoFormHosts = isDemo ? `${config.ADDRESS}=${config.ADDRESS}/web/forms` : ''

/** Pairs of an API host and the host of its web forms, from "api.a.example=forms.a.example,…". */
export const formHosts: string[][] = String(env.VITE_FORM_HOSTS || demoFormHosts)
  .split(',')
  .filter(Boolean)
  .map((pair) => pair.trim().split('='))

const frameHosts = String(env.VITE_FRAME_HOSTS || '').match(/[^\s,]+/g) ?? []

/** An address on each of the tenant's own hosts. */
export const ownAddresses: string[] = [
  config.ADDRESS,
  rootOrigin,
  webBase,
  ...formHosts.map(([apiHost = '', formHost = '']) => config.ADDRESS.replace(apiHost, formHost)),
  ...frameHosts.map((host) => `https://${host}`),
]

/** The address of the map's tiles, with {z}, {x} and {y}. Places are GCJ-02, so the tiles must be too. */
export const mapTiles: string = env.VITE_MAP_TILES || (isDemo ? `${config.ADDRESS}/pic/tiles/{z}/{x}/{y}.svg` : '')
