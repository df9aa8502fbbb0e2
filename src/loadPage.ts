import type { Component } from 'vue'
import home from './pages/tabBar/home.vue'

/** The home tab comes with the entry chunk, and so need not wait for the long list of all other pages' chunks. */
const loaded = new Map<string, Component>([['/pages/tabBar/home', home]])

export async function loadPage(route: string): Promise<Component> {
  const component = loaded.get(route) ?? (await (await import('./pageFiles')).loadPageFile(route))
  loaded.set(route, component)
  return component
}
