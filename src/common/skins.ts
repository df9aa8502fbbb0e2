/*
 * Prefers the store's skin id and reads storage when that is falsy.
 */
import { storage } from '@/platform/storage'
import { store } from '@/store'

export const currentSkinId = () => store.skinId || storage.get('skinId')
