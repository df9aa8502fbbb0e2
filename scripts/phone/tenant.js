import { readFileSync } from 'node:fs'
import { loadEnv } from 'vite'

const HTTPS = /^https:\/\/[\w.-]+(:\d+)?([/#]\S*)?$/
const HOST_PAIR = /[\w.-]+(:\d+)?=[\w.-]+(:\d+)?(\/[^\s,=]*)?/.source

/** @type {Record<string, [form: RegExp, advice: string, optional?: boolean]>} */
const SETTINGS = {
  VITE_ADDRESS: [/^https:\/\/[\w.-]+(:\d+)?$/, 'an https origin without a trailing slash'],
  VITE_APP_ID: [/^\S+$/, 'the app id by which the gateway finds the store'],
  VITE_ORIGINID: [/^gh_\w+$/, "the account id of the tenant's mini program"],
  VITE_STORE_ID: [/^\d+$/, 'the number of the store, whose agreements are public pages'],
  VITE_ROOT_URL: [HTTPS, 'an https address', true],
  VITE_H5_URL: [HTTPS, "the https address of the tenant's web app"],
  VITE_FORM_HOSTS: [
    RegExp(`^${HOST_PAIR}(, *${HOST_PAIR})*$`),
    'pairs like api.a.example=forms.a.example with commas between them',
    true,
  ],
  VITE_FRAME_HOSTS: [/^[\w.-]+(:\d+)?(, *[\w.-]+(:\d+)?)*$/, 'host names with commas between them', true],
  PHONE_APP_ID: [/^[a-z][a-z\d]*(\.[a-z][a-z\d]*)+$/i, 'a package name like com.tenant.mall'],
  PHONE_WECHAT_ID: [/^wx\w+$/, "the app's id on WeChat's open platform"],
  PHONE_UNIVERSAL_LINK: [/^https:\/\/[\w.-]+\/(\S+\/)?$/, 'an https address that ends in a slash'],
  PHONE_APPLE_TEAM: [/^\w{10}$/, 'a team id of ten characters', true],
}

/** @param {string} mode */
export const tenantSettings = (mode) => loadEnv(mode, '.', ['VITE_', 'PHONE_'])

/**
 * What both projects need to know. Throws when a setting is missing: the demo's fallbacks, above all the page's own
 * origin as the server, would give an app that installs and can reach nothing.
 * @param {Record<string, string | undefined>} env
 */
export function readTenant(env = tenantSettings('phone')) {
  const faults = Object.entries(SETTINGS)
    .filter(([name, [form, , optional]]) => (env[name] ? !form.test(env[name]) : !optional))
    .map(([name, [, advice]]) => `  ${name} must be ${advice}`)
  if (faults.length) throw new Error(["This build needs a tenant's settings, see .env.example:", ...faults].join('\n'))

  const { displayName, version, versionCode } = JSON.parse(readFileSync('package.json', 'utf8'))
  const { PHONE_APP_ID = '', PHONE_WECHAT_ID = '', PHONE_UNIVERSAL_LINK = '', PHONE_APPLE_TEAM = '' } = env
  const webApp = new URL(env.VITE_H5_URL ?? '')
  return {
    appId: PHONE_APP_ID,
    appName: displayName,
    version,
    versionCode,
    wechatId: PHONE_WECHAT_ID,
    universalLink: PHONE_UNIVERSAL_LINK,
    appleTeam: PHONE_APPLE_TEAM,
    linkHost: webApp.hostname,
    linkPath: webApp.pathname,
  }
}

/**
 * The files, both ignored by git, from which Gradle and Xcode take the tenant's values.
 * @param {ReturnType<typeof readTenant>} tenant
 */
export function projectFiles(tenant) {
  const xcode = {
    PRODUCT_BUNDLE_IDENTIFIER: tenant.appId,
    APP_NAME: tenant.appName,
    MARKETING_VERSION: tenant.version,
    CURRENT_PROJECT_VERSION: tenant.versionCode,
    DEVELOPMENT_TEAM: tenant.appleTeam,
    WECHAT_ID: tenant.wechatId,
    WECHAT_LINK_HOST: new URL(tenant.universalLink).hostname,
    LINK_HOST: tenant.linkHost,
  }
  return {
    'android/tenant.json': JSON.stringify(tenant, null, 2),
    'ios/tenant.xcconfig': Object.entries(xcode)
      .map(([name, value]) => `${name} = ${value}\n`)
      .join(''),
  }
}

/** For the tests, which must not depend on a developer's own settings. */
export const SAMPLE_SETTINGS = {
  VITE_TENANT: 'release',
  VITE_ADDRESS: 'https://api.tenant.example',
  VITE_APP_ID: 'wx-demo-mall',
  VITE_ORIGINID: 'gh_demo_mall',
  VITE_STORE_ID: '1',
  VITE_ROOT_URL: 'https://api.tenant.example',
  VITE_H5_URL: 'https://shop.tenant.example/',
  VITE_FORM_HOSTS: 'api.tenant.example=forms.tenant.example',
  VITE_FRAME_HOSTS: 'presale.tenant.example',
  PHONE_APP_ID: 'example.tenant.mall',
  PHONE_WECHAT_ID: 'wx1111111111111111',
  PHONE_UNIVERSAL_LINK: 'https://operator.example/app/',
  PHONE_APPLE_TEAM: 'ABCDE12345',
}
