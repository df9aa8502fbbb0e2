import type { Numeric } from '@/api'
import type { FavouriteType } from '@/api/community'
import type { GateHost } from '@/common/gate'
import { guard, tellLostConnection } from '@/common/guard'
import { post, postDirect } from '@/common/req/request'
import { withLoading } from '@/platform/feedback'
import { asMember, succeeded, token } from './access'

const TYPES = {
  activity: 'TVN_SZFL_001',
  article: 'TVN_SZFL_002',
  enterprise: 'TVN_SZFL_003',
  salon: 'TVN_SZFL_004',
} satisfies Record<string, FavouriteType>

interface Switch {
  kind: keyof typeof TYPES
  indexId: Numeric
  collected: unknown
  /** Takes the new state, once the server has agreed. */
  done(collected: boolean): unknown
  /** Loads the state again, which is out of date after a lost answer or a tap on another phone. */
  reload(): unknown
  direct?: boolean
  /** Blocks the page meanwhile. */
  masked?: boolean
}

export function switchFavourite(page: GateHost & { fastTap: boolean }, change: Switch) {
  const { kind, indexId, collected, done, reload, direct, masked } = change
  const operation = collected ? 'app.collection.cancleCollection' : 'app.collection.clickCollection'
  const fields = { indexId, type: TYPES[kind] }
  const send = () => (direct ? postDirect(operation, { ...fields, ...token() }) : post(operation, fields))

  return guard(page, () =>
    asMember(page, async () => {
      const answer = await (masked ? withLoading('请求中...', send) : send()).catch(tellLostConnection)
      if (answer && succeeded(answer)) await done(!collected)
      else void reload()
    }),
  )
}
