import { computed } from 'vue'

/** For a popup's `v-if`. Most of a page's popups never open, and building them would hold up its first picture. */
export const useOnceShown = (shown: () => boolean) => computed<boolean>((before) => before || shown())
