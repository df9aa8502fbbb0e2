import type { Component } from 'vue'
import home from './pages/tabBar/home.vue'

/** The home tab comes with the entry chunk, and so need not wait for the long list of all other pages' chunks. */
export async function loadPage(route: string): Promise<Component> {
  return route === '/pages/tabBar/home' ? home : (await import('./pageFiles')).loadPageFile(route)
}
