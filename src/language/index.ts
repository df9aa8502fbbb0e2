import { storage } from '@/platform/storage'
import * as zh from './zh'

type Texts<T> = T extends string ? string : { readonly [K in keyof T]: Texts<T[K]> }

/** The shape of the Chinese pack: a section, key or list position that the English one lacks is a compile error. */
export type LanguagePack = Texts<typeof zh>

/** What every screen shows, whatever the phone's language. */
export const language: LanguagePack = zh

let english: LanguagePack | undefined

export const isEnglish = () => storage.get('language') === 'en'

export async function loadStoredLanguage() {
  // Without the English pack the Chinese texts serve.
  if (isEnglish()) english ??= await import('./en').catch(() => undefined)
}

/** For the few shared functions that follow the stored setting. */
export const storedLanguage = () => (isEnglish() && english) || language
