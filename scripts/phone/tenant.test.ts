/*
 * Checks that tenant settings are validated and that the Android and iOS projects receive them
 * intact. Bad values must be refused, the example file must pass, and the generated texts are
 * compared with the names that the native project files mention. Those files are read by relative
 * path, so the tests must run from the repository root.
 */
import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import { expect, it } from 'vitest'
import { version, versionCode } from '../../package.json'
import { projectFiles, readTenant, SAMPLE_SETTINGS } from './tenant.js'

it.each([
  ['VITE_ADDRESS', ''],
  ['VITE_ADDRESS', 'http://api.tenant.example'],
  ['VITE_ADDRESS', 'https://api.tenant.example/'],
  ['VITE_APP_ID', ''],
  ['VITE_ORIGINID', ''],
  ['VITE_STORE_ID', ''],
  ['VITE_ROOT_URL', 'http://operator.example'],
  ['VITE_H5_URL', ''],
  ['VITE_FORM_HOSTS', 'api.tenant.example=forms.tenant.example,forms.other.example'],
  ['PHONE_APP_ID', 'mall'],
  ['PHONE_WECHAT_ID', ''],
  ['PHONE_UNIVERSAL_LINK', 'https://operator.example/app'],
])('refuses %s="%s"', (name, value) => {
  // One bad value replaces its valid sample, and the error's message must contain that setting's
  // name.
  expect(() => readTenant({ ...SAMPLE_SETTINGS, [name]: value })).toThrow(name)
})

it('takes the example as it stands', () => {
  const { linkHost, linkPath } = readTenant(parseEnv(readFileSync('.env.example', 'utf8')))
  expect([linkHost, linkPath]).toEqual(['shop.tenant.example', '/'])
})

it("gives both projects every value that they ask for, and the app's own version", () => {
  // Collects the first capture group of each match; `matchAll` throws unless the pattern has the
  // `g` flag.
  const asked = (pattern: RegExp, ...paths: string[]) =>
    paths.flatMap((path) => [...readFileSync(path, 'utf8').matchAll(pattern)].map(([, name]) => name))
  const files = projectFiles(readTenant(SAMPLE_SETTINGS))

  const gradle = JSON.parse(files['android/tenant.json'])
  expect(gradle).toMatchObject({ version, versionCode, linkHost: 'shop.tenant.example', linkPath: '/' })
  // Extra keys pass, but a name that Gradle reads and the JSON lacks fails: `tenant.linkHost`
  // after a space or "=" asks for `linkHost`.
  expect(Object.keys(gradle)).toEqual(expect.arrayContaining(asked(/[ =]tenant\.(\w+)/g, 'android/app/build.gradle')))

  const xcode = Object.fromEntries(files['ios/tenant.xcconfig'].split('\n').map((line) => line.split(' = ')))
  // The parsed xcconfig holds only text, hence `String` for the numeric code.
  expect(xcode).toMatchObject({ MARKETING_VERSION: version, CURRENT_PROJECT_VERSION: String(versionCode) })
  const builtIn = ['CAPACITOR_DEBUG', 'EXECUTABLE_NAME', 'PRODUCT_NAME', 'PRODUCT_MODULE_NAME']
  const wanted = asked(/\$\((\w+)\)/g, 'ios/App/App/Info.plist', 'ios/App/App/App.entitlements')
  expect([...builtIn, ...Object.keys(xcode)]).toEqual(expect.arrayContaining(wanted))
  // A value that Xcode's editor has put into the project would hold over the tenant's.
  const fixed = asked(/^\s+(\w+) = /gm, 'ios/App/App.xcodeproj/project.pbxproj')
  expect(fixed.filter((name) => name && name in xcode)).toEqual([])
})
