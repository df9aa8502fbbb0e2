/*
 * Answers requests about the demand board and the applications a user has filed. Demands and
 * applications live in arrays on shop.community, which the handlers filter for reading and change
 * in place. Publishing or editing a demand runs the form through one reader that also puts the
 * demand back into review, and only a demand in the 对接中 state and marked as shown reaches the
 * public list. Edits and removals first confirm that the record belongs to the signed-in user.
 * Refusals end a handler, so checks stand ahead of changes.
 */
import type { ApplicationRow, DemandRecord } from '@/api/demands'
import type { Shop, User } from '../records'
import type { Application, Demand } from '../records/community/demands'
import { byId, nextId, ok, pageOf, refuse, signedIn, type Area, type Context, type Wire } from '../handlers'
import { fileApplication, filled, inUtc } from '../rules/community'
import { dateTime, instantOf, now, REVIEW_TIME } from '../rules/clock'

/**
 * The keys are the codes that applicationsOf compares with. Three of them match the kind of a
 * stored application, while demand selects the user's demands instead.
 */
const CATEGORIES = { member: '入会申请', regist: '注册申请', salon: '沙龙申请', demand: '需求申请' }

function demandRow(shop: Shop, demand: Demand): DemandRecord {
  // A demand filed with the short form has no region or period, so the place names stay undefined
  // and both times become empty text.
  const [province, citiy, county] = demand.region ?? []
  const [startTime = '', endTime = ''] = demand.period?.map(inUtc) ?? []
  return {
    id: demand.id,
    title: demand.title,
    type: demand.typeId,
    province,
    citiy,
    county,
    startTime,
    endTime,
    info: demand.info,
    image: demand.cover ?? '',
    attachment: '',
    companyName: demand.company,
    business: demand.industries && JSON.stringify(demand.industries),
    linkName: demand.contact,
    linkPhone: demand.phone,
    sdformId: `docking-${demand.id}`,
    // The number alone, without the "user" before it.
    userId: Number(byId(shop.users, demand.userId)?.userId.slice(4)),
    createDate: inUtc(demand.createdAt),
    statusName: demand.status,
    show: demand.shown,
  }
}

/**
 * Serves both lists and single lookups: an id narrows the wanted demands to one, and without an id
 * they all stay. An id that is not a number becomes NaN, which equals nothing, so the list is
 * empty. Paging comes after the filtering.
 */
function listOf(
  shop: Shop,
  { id, pageNo, pageSize }: Wire<'app.user.demand.list'>,
  wanted: (demand: Demand) => unknown,
) {
  const found = shop.community.demands.filter((demand) => wanted(demand) && (!id || demand.id === Number(id)))
  return ok({ list: pageOf(found, pageNo, pageSize).map((demand) => demandRow(shop, demand)) })
}

const findDemand = (shop: Shop, id: string | undefined) => byId(shop.community.demands, id) ?? refuse('需求不存在')

/**
 * Gives back the stored object itself, so callers can change it directly or find it in the array
 * by identity.
 */
function ownDemand(id: string | undefined, context: Context) {
  const user = signedIn(context)
  const demand = findDemand(context.shop, id)
  return demand.userId === user.id ? demand : refuse('只能操作自己发布的需求')
}

/**
 * Checks the text but returns it unchanged, so the period is stored as text and not as an instant.
 * Missing text is treated as empty.
 */
const timeIn = (text = '') => (instantOf(text) ? text : refuse('时间格式不正确'))

/**
 * Builds the fields that publish and update share. It changes nothing itself, so a refusal halfway
 * through leaves the stored demands as they were.
 */
function readForm(shop: Shop, form: Wire<'app.user.demand.publish'>) {
  const info = filled(form.info)
  const inReview = { status: '待审核', reviewAt: now(shop) + REVIEW_TIME } as const
  const brief = { title: info, info, company: filled(form.companyName), contact: filled(form.linkName) }
  const short = { ...brief, phone: filled(form.linkPhone), ...inReview } satisfies Partial<Demand>
  // Only a missing title selects the short form, whose title is then its info text. A title sent
  // empty still goes on to the long form and its checks.
  if (form.title === undefined) return short
  // The later title replaces the one taken from info. Industries split on both the ASCII and the
  // full-width comma, so "a,b，c" gives three entries.
  return {
    ...short,
    title: filled(form.title),
    typeId: (byId(shop.community.demandTypes, filled(form.type)) ?? refuse('需求类型不存在')).id,
    region: [filled(form.province), filled(form.citiy), form.county ?? ''],
    period: [timeIn(form.startTime), timeIn(form.endTime)],
    cover: form.imageUrl,
    industries: filled(form.business).split(/[,，]/),
  } satisfies Partial<Demand>
}

function applicationRow(shop: Shop, application: Application): ApplicationRow {
  const { id, kind, state, company, info, salonId, reason } = application
  // A refusal is 2 for a salon application and -1 for the others; pending and approved are 0 and 1
  // for all kinds.
  const status = { pending: 0, approved: 1, refused: kind === 'salon' ? 2 : -1 }[state]
  const row = { id, status, link_name: application.contact, link_phone: application.phone }
  const time = inUtc(application.createdAt)
  // The two shapes name the same facts differently, for example create_date here and creat_time
  // for salons, so the keys cannot be merged.
  if (kind !== 'salon') return { ...row, company_name: company, info, create_date: time }
  return { ...row, name: byId(shop.community.salons, salonId)?.name, company, content: reason, creat_time: time }
}

/**
 * For the code demand the rows are made from the user's demands; any other code must equal an
 * application's kind, so an unknown or missing one gives an empty list.
 */
function applicationsOf(shop: Shop, user: User, code: string | undefined): ApplicationRow[] {
  const own = ({ userId }: { userId: number }) => userId === user.id
  const { applications, demands } = shop.community
  if (code !== 'demand')
    return applications.filter((each) => own(each) && each.kind === code).map((each) => applicationRow(shop, each))
  return demands.filter(own).map((demand) => {
    // A demand has more states than an application: whatever is neither waiting nor refused counts
    // as approved.
    const state = demand.status === '待审核' ? 'pending' : demand.status === '已拒绝' ? 'refused' : 'approved'
    // The kind member picks the row shape with company_name and info, and makes a refused demand
    // -1.
    return applicationRow(shop, { ...demand, kind: 'member', state })
  })
}

export const demands = {
  'admin.demand.type.page': (_fields, { shop }) => ok({ list: shop.community.demandTypes }),

  'app.user.demand.showList': ({ type, title = '', ...fields }, { shop, user }) =>
    listOf(shop, fields, (demand) => {
      // A user who has docked with a demand can still open it by id after it has left the board.
      // Without an id this exception does not apply, so the general list stays limited to the
      // board.
      if (fields.id && user && demand.dockedBy.includes(user.id)) return true
      const onBoard = demand.status === '对接中' && demand.shown
      return onBoard && (!type || demand.typeId === Number(type)) && demand.title.includes(title.trim())
    }),

  'app.user.demand.list': (fields, context) => {
    const user = signedIn(context)
    return listOf(context.shop, fields, ({ userId }) => userId === user.id)
  },

  'app.user.demand.connectedList': (fields, context) => {
    const user = signedIn(context)
    return listOf(context.shop, fields, ({ dockedBy }) => dockedBy.includes(user.id))
  },

  'app.user.demand.whetherUserRequirements': ({ id }, context) =>
    ok(signedIn(context).id === findDemand(context.shop, id).userId ? 1 : 0),

  'app.user.demand.publish': (form, context) => {
    const { demands } = context.shop.community
    const fresh = {
      id: nextId(demands),
      userId: signedIn(context).id,
      shown: true,
      dockedBy: [],
      createdAt: dateTime(now(context.shop)),
    }
    // The form is read before unshift runs, so a refused form adds nothing. New demands go to the
    // front of the list.
    demands.unshift({ ...fresh, ...readForm(context.shop, form) })
    return ok(undefined, '发布成功')
  },

  'app.user.demand.update': (form, context) => {
    const demand = ownDemand(form.id, context)
    if (demand.status === '对接中') refuse('对接中的需求不能修改')
    // Only keys present in the form's result are overwritten. A short form therefore keeps an
    // earlier type, region and period, and either form sends the demand back to review.
    Object.assign(demand, readForm(context.shop, form))
    return ok(undefined, '修改成功')
  },

  'app.user.demand.toShow': ({ id, isShow }, context) => {
    const demand = ownDemand(id, context)
    if (demand.status !== '对接中') refuse('只有对接中的需求可以上下架')
    // The flag arrives as text, and anything other than exactly "true" hides the demand.
    demand.shown = isShow === 'true'
    return ok()
  },

  'app.user.demand.delete': ({ id }, context) => {
    const { demands } = context.shop.community
    // ownDemand refuses instead of returning nothing, so indexOf finds the demand. An index of -1
    // would make splice remove the last demand.
    demands.splice(demands.indexOf(ownDemand(id, context)), 1)
    return ok(undefined, '删除成功')
  },

  'app.user.member.apply': ({ companyName, linkName, linkPhone, info }, context) => {
    const user = signedIn(context)
    const form = { company: filled(companyName), contact: filled(linkName), phone: filled(linkPhone), info }
    fileApplication(context.shop, user, { kind: 'member', ...form })
    return ok()
  },

  'apply.for.regist.save': ({ company, name, mobile }, context) => {
    const user = signedIn(context)
    const form = { company: filled(company), contact: filled(name), phone: filled(mobile) }
    fileApplication(context.shop, user, { kind: 'regist', ...form })
    return ok()
  },

  'saas.dic.getDictionaryInfo': ({ key }) =>
    ok({ list: key === '小程序申请分类' ? Object.entries(CATEGORIES).map(([value, text]) => ({ text, value })) : [] }),

  'app.user.all.list': ({ code, pageNo, pageSize }, context) => {
    const rows = applicationsOf(context.shop, signedIn(context), code)
    // The total counts the rows before paging.
    return ok({ data: pageOf(rows, pageNo, pageSize), total: rows.length })
  },

  'app.user.member.delete': ({ id }, context) => {
    const user = signedIn(context)
    const { applications } = context.shop.community
    const application = byId(applications, id)
    // An unknown id and another user's application get the same answer. This check also guarantees
    // that application exists for the lines below.
    if (application?.userId !== user.id) refuse('申请不存在')
    if (application.state !== 'refused') refuse('只能删除已拒绝的申请')
    applications.splice(applications.indexOf(application), 1)
    return ok()
  },
} satisfies Area
