/*
 * Gathers the app-wide plugins and components in one Vue plugin, so a single `app.use(bootstrap)`
 * sets them all up.
 */
import type { Plugin } from 'vue'
import heads from '@/components/header.vue'
import numLimit from '@/components/num-limit.vue'
import skeleton from '@/components/loading/skeleton.vue'
import toload from '@/components/loading/toload.vue'
import tvnauthorize from '@/components/tvnauthorize.vue'
import uniLoadMore from '@/components/loading/load-more.vue'
import { globalMixinPlugin } from '@/mixins/globalMixin'
import { pagesPlugin } from '@/platform/pages/plugin'
import { pinia } from '@/store'

const globalComponents = { tvnauthorize, toload, heads, uniLoadMore, skeleton, numLimit }

/**
 * The type side of the table above: a component added there needs an entry here too, or templates
 * lose its prop checks.
 */
declare module 'vue' {
  interface GlobalComponents {
    tvnauthorize: typeof tvnauthorize
    toload: typeof toload
    heads: typeof heads
    uniLoadMore: typeof uniLoadMore
    skeleton: typeof skeleton
    numLimit: typeof numLimit
  }
}

/** What every page and component can count on. */
export const bootstrap: Plugin = (app) => {
  // `use` installs at once, so the store is in place before the two later plugins run.
  app.use(pinia).use(pagesPlugin).use(globalMixinPlugin)
  for (const [name, component] of Object.entries(globalComponents)) app.component(name, component)
}
