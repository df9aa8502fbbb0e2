import { computed, watch } from 'vue'
import { LOGIN_AND_RETURN } from '@/common/gate'
import { sessionToken } from '@/common/session'
import { navigateTo, usePage } from '@/platform/pages'

/** The button of a failed load. A visitor is no failure: they are led to sign in, and it loads on their return. */
export function useWayOn(signedOut: () => boolean, retry: () => unknown) {
  const page = usePage()
  // A page that loads on its show has cleared `signedOut` by now.
  watch(
    () => page.isTop,
    (back) => back && signedOut() && sessionToken() && retry(),
    { flush: 'post' },
  )
  return {
    label: computed(() => (signedOut() ? '立即登录' : '重新加载')),
    goOn: () => (signedOut() ? navigateTo(LOGIN_AND_RETURN) : retry()),
  }
}
