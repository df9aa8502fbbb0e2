/*
 * Starts the app in a fixed order: platform first, then the page table, the mounted root
 * component, and last the launch work and the entry page. Imports are evaluated from top to
 * bottom, which is why the built-ins have to stay the first one.
 */
import './platform/builtIns'
import './styles/index.css'
import { createApp } from 'vue'
import App from './App.vue'
import { bootstrap } from './bootstrap'
import { launch } from './common/launch'
import { pageMemory } from './common/pageMemory'
import { loadPage } from './loadPage'
import { openEntryPage } from './platform/pages/addressBar'
import { usePageTable } from './platform/pages/navigation'
import { startPlatform } from './platform/start'
import { routes } from './routes'
import { ownAddresses } from './common/env'

void startPlatform(ownAddresses).then(() => {
  // The table is set before mounting, so that routes and their loader are known by the time
  // components render and `openEntryPage` runs.
  usePageTable({ routes, loadPage })
  createApp(App).use(bootstrap).mount('#app')
  // Neither this nor the entry page is awaited, so a slow launch does not hold up the first page.
  void launch()
  void openEntryPage(pageMemory)
})
