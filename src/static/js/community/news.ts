import type { ApiEnvelope, Numeric } from '@/api'
import type { NewsChannel } from '@/api/community'
import { postDirect, postPublic } from '@/common/req/request'
import { commaList } from '@/common/values'

/** What the news tab shows of the channel tree. */
export interface NewsPlace {
  title?: string
  banner: string[]
  subChannels: NewsChannel[]
  /** Whose articles are shown when there are no sub-channels; 0 for all. */
  channelId: Numeric
}

const WHOLE_LEVEL = { pageNo: 1, pageSize: 100, status: 1 } as const

const found = (data: NewsPlace) => ({ code: 200, data })
const refused = ({ code, message }: ApiEnvelope) => ({ code, message })

/** `path` is a row of channel ids such as "3-7-12": the last is the channel to show, the one before it its parent. */
export async function findNewsPlace(path = ''): Promise<ApiEnvelope<NewsPlace>> {
  const [channelId = 0, parentId = 0] = path
    .split('-')
    .map((id) => Number(id) || 0)
    .reverse()
  if (!channelId) return found({ banner: [], subChannels: [], channelId })

  const level = await postPublic('admin.channel.list', { parentId, ...WHOLE_LEVEL })
  if (level.code !== 200) return refused(level)
  const siblings = level.data?.list ?? []
  const channel = siblings.find(({ id }) => Number(id) === channelId)
  if (!channel) return found({ banner: commaList(siblings[0]?.banner), subChannels: [], channelId: parentId })

  const below = await postDirect('admin.channel.list', { parentId: channelId, ...WHOLE_LEVEL })
  if (below.code !== 200) return refused(below)
  return found({
    title: channel.name,
    banner: commaList(channel.banner),
    subChannels: below.data?.list ?? [],
    channelId,
  })
}
