/*
 * Loads a page's component on demand by its route: `/pagesE/login/login` is looked up as
 * `./pagesE/login/login.vue`.
 */
import type { Component } from 'vue'

/**
 * The pattern takes files exactly two folders deep, so components in deeper folders such as
 * `parts` are no pages. Home is left out because `loadPage` imports it statically.
 */
const files = import.meta.glob<Component>(['./pages*/*/*.vue', '!./pages/tabBar/home.vue'], { import: 'default' })

export async function loadPageFile(route: string): Promise<Component> {
  const load = files[`.${route}.vue`]
  // A mistyped route fails here by name instead of as a call of undefined.
  if (!load) throw new Error(`No file for ${route}`)
  return load()
}
