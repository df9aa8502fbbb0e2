import { preflight } from './preflight.js'
import { readTenant, tenantSettings } from './tenant.js'

// Many Android phones in China never get a newer web view than the one they came with.
const OLDEST_CHROME = 90

/** The browser's build has it too: share links open on phones as old, and on iOS before the app's own 15.4. */
export const TARGET = [`chrome${OLDEST_CHROME}`, 'ios15']

// A script in the web view can call every plugin, so only the bundle's own may run.
const POLICY = [
  "default-src 'self'",
  "style-src 'self' 'unsafe-inline'",
  ...['img-src', 'media-src', 'font-src', 'connect-src'].map((kind) => `${kind} 'self' https: data: blob:`),
  'frame-src https:',
  "object-src 'none'",
  "base-uri 'none'",
  "form-action 'none'",
  'upgrade-insecure-requests',
].join('; ')

/**
 * Lets a tenant's settings into the builds that are made for one. All others are the demo's, whatever `.env.local` says.
 * @returns {import('vite').Plugin}
 */
export const tenantBuild = () => ({
  name: 'tenant-build',
  apply: (_config, { mode }) => ['phone', 'web'].includes(mode),
  config({ build }, { mode }) {
    readTenant(tenantSettings(mode))
    return { envPrefix: 'VITE_', build: { outDir: build?.outDir ?? `dist-${mode}` } }
  },
})

/**
 * What sets `vite build --mode phone` apart from the browser's builds.
 * @returns {import('vite').Plugin}
 */
export const phoneBundle = () => ({
  name: 'phone-bundle',
  apply: (_config, { mode }) => mode === 'phone',
  buildStart() {
    this.emitFile({ type: 'asset', fileName: 'preflight.js', source: `(${preflight})(${OLDEST_CHROME})` })
  },
  transformIndexHtml: (html) => ({
    // iOS zooms to a field with small text, and the shell forbids the pinch that leads back.
    html: html.replace('initial-scale=1', '$&, maximum-scale=1'),
    tags: [
      { tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content: POLICY }, injectTo: 'head-prepend' },
      { tag: 'script', attrs: { src: '/preflight.js', charset: 'utf-8' }, injectTo: 'head-prepend' },
    ],
  }),
})
