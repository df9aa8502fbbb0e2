/*
 * Serves users their messages: a paged list with an unread count, one message in full, marking as
 * read, and deletion. The handlers that take ids look them up among the caller's own messages, so
 * another user's id is refused just like an unknown one.
 */
import type { SystemMessage } from '@/api/messages'
import type { Message } from '../records/messages'
import { byId, idsOf, ok, pageOf, refuse, signedIn, type Area, type Context } from '../handlers'
import { dateTime, utcTime } from '../rules/clock'

/**
 * `filter` builds a new array, so `sort` leaves the shop's own order alone. The elements are still
 * the shop's records, which is why setting `read` on them in the handlers lasts.
 */
function ownMessages(context: Context) {
  const { id } = signedIn(context)
  return context.shop.messages.filter(({ userId }) => userId === id).sort((a, b) => b.sentAt - a.sentAt)
}

export const unreadCount = (context: Context) => ownMessages(context).filter(({ read }) => !read).length

const row = ({ id, title, read, sentAt }: Message): SystemMessage => ({
  id,
  title,
  type: read ? '2' : '1',
  time: dateTime(sentAt),
})

export const messages = {
  'app/message/index': (_fields, context) => {
    if (!context.token) refuse('未登录', 404)
    const own = ownMessages(context)
    return ok({ message: pageOf(own, '1').map(row), total: own.length, noread: unreadCount(context) })
  },

  'app/message/more': ({ page }, context) => ok({ message: pageOf(ownMessages(context), page).map(row) }),

  'app/message/all': (_fields, context) => {
    for (const message of ownMessages(context)) message.read = true
    return ok()
  },

  'app/message/del': ({ id }, context) => {
    const own = ownMessages(context)
    // Every id is looked up before anything is removed, so one unknown id refuses the request and
    // nothing is deleted.
    const chosen = idsOf(id).map((each) => byId(own, each) ?? refuse('消息不存在'))
    context.shop.messages = context.shop.messages.filter((message) => !chosen.includes(message))
    return ok()
  },

  'app/message/oneindex': ({ id, type }, context) => {
    const message = byId(ownMessages(context), id) ?? refuse('消息不存在')
    if (type === '2') message.read = true
    return ok({ message: [{ ...row(message), time: utcTime(message.sentAt), content: message.content }] })
  },
} satisfies Area
