import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { runnerImport, type Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import manifest from './package.json' with { type: 'json' }
import { chunkGroups } from './scripts/chunks.js'
import { headStart } from './scripts/headStart.js'
import { phoneBundle, TARGET, tenantBuild } from './scripts/phone/bundle.js'

/** Since Node 25 its own `localStorage` hides the document's, and without a file it is none. */
const NO_NODE_STORAGE = '--no-experimental-webstorage'

const demoGateway = (): Plugin => ({
  name: 'demo-gateway',
  apply: (_config, { command, mode }) => command === 'serve' && mode !== 'test',
  async configureServer({ middlewares, config }) {
    const { module } = await runnerImport<typeof import('./gateway')>('./gateway/index.ts')
    const gateway = module.createGateway((line) => config.logger.info(line, { timestamp: true }))
    middlewares.use((request, response, next) => gateway.middleware(request, response, () => next()))
  },
})

export default defineConfig({
  base: './',
  envPrefix: [],
  // For index.html: a link's preview reads the title as it stands there.
  define: { 'import.meta.env.APP_NAME': JSON.stringify(manifest.displayName) },
  plugins: [
    vue(),
    // The kit's styles are loaded once and whole, so their order never depends on which page opened first.
    components({ dirs: [], dts: false, resolvers: [VantResolver({ importStyle: false })] }),
    demoGateway(),
    tenantBuild(),
    phoneBundle(),
    headStart(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  build: {
    target: TARGET,
    license: { fileName: 'licenses.md' },
    rolldownOptions: {
      input: ['index.html', 'static/html/agreement.html', 'static/html/privacy.html'],
      output: { codeSplitting: { groups: chunkGroups } },
    },
  },
  optimizeDeps: { include: ['vant/es'] },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'app',
          include: ['src/**/*.test.ts'],
          environment: 'happy-dom',
          execArgv: process.allowedNodeEnvironmentFlags.has(NO_NODE_STORAGE) ? [NO_NODE_STORAGE] : [],
          setupFiles: ['src/testing/setup.ts'],
          server: { deps: { inline: ['vant'] } },
        },
      },
      { extends: true, test: { name: 'node', include: ['{gateway,scripts}/**/*.test.ts'] } },
    ],
    restoreMocks: true,
    unstubEnvs: true,
    unstubGlobals: true,
    testTimeout: 20_000,
  },
})
