/*
 * Takes a user from applying for a store to running and closing it. An application waits in
 * `shop.storeApplications` until its approval time, when the timed step turns it into a store and
 * a merchant record with the same store id. After that, operations on the caller's store resolve
 * it through `ownStore` before they read or change anything. Store data is split between the two
 * records: name, slogan, address and balance sit on the store, while range, identity and contact
 * number sit on the merchant.
 */
import type { StoreFigures, VisitorBucket, VisitRecord } from '@/api/myStore'
import type { Order, PickupStore, Shop, Store, Visit } from '../records'
import { FULL_RIGHTS, type StoreApplication } from '../records/merchants'
import { STATUS } from '../records/orders'
import { paragraphs } from '../records/values'
import { byId, money, nextId, ok, pageOf, refuse, signedIn, sum, type Area, type Context, type Wire } from '../handlers'
import { keepUpload } from '../pictures'
import { dateTime, DAY, dayOf, now, REVIEW_TIME, startOfDay, timed } from '../rules/clock'
import { moveMoney, walletEntries } from '../rules/ledgers'
import { addressFrom, merchantOf, ownStore, regionNames, returnDeposit, storeOwnedBy } from '../rules/merchants'
import { dutiesOf, ordersOf } from '../rules/storeOrders'
import { findStore } from '../rules/views'

const AGREEMENT =
  '<p><b>一、入驻条件</b></p>' +
  paragraphs('申请人须为同禾商会会员，所填资料真实有效，并对店铺内商品的质量与售后负责。') +
  '<p><b><span>二、保证金</span></b></p>' +
  paragraphs('店铺开通后须交纳保证金。保证金可随时申请全额退还，退还后店铺无法继续经营。') +
  '<p><b>三、结算</b></p>' +
  paragraphs('买家确认收货后，货款计入店铺账户，可随时申请提现。')

const WITHDRAWAL_NOTES = paragraphs(
  '1. 买家确认收货后，货款计入账户金额。',
  '2. 提现须经平台审核，通过后转入所选银行卡。',
  '3. 审核未通过的金额将退回账户。',
)

/**
 * Exactly 11 digits with nothing around them; a missing value becomes '' and fails.
 */
const isPhone = (text = '') => /^\d{11}$/.test(text)

/**
 * Returns the trimmed name, or refuses it when blank or already used by a store or a pending
 * application. Pass `own` when renaming, so that a store doesn't collide with itself and may save
 * its present name again.
 */
function freeName(shop: Shop, typed = '', own?: Store) {
  const name = typed.trim() || refuse('店铺名称不能为空')
  const taken = [...shop.stores, ...shop.storeApplications].some((other) => other !== own && other.name === name)
  return taken ? refuse('店铺名称已存在') : name
}

/**
 * Splits an application in two. The named fields go to the store or, like `approvedAt`, are
 * dropped; what remains in `owner` (range, real name, ID number, phone) becomes the merchant
 * record. The name isn't checked again here, since it stayed reserved while the application was
 * pending.
 */
function approve(shop: Shop, { userId, name, slogan, address, approvedAt, ...owner }: StoreApplication) {
  const id = nextId(shop.stores)
  const { logo, aboutPicture: cover } = shop.mall
  const unplaced = { longitude: 0, latitude: 0, services: [], followers: 0, balance: 0 }
  shop.stores.push({
    id,
    name,
    company: name,
    ownerId: userId,
    logo,
    cover,
    slogan,
    open: true,
    address,
    phone: owner.tel,
    ...unplaced,
  })
  shop.merchants.push({ storeId: id, ...owner, ...FULL_RIGHTS })
}

timed((shop) => {
  // An application whose time is exactly now is due as well. Due ones leave the list before they
  // are approved, so a later run can't open the same store twice.
  const due = shop.storeApplications.filter(({ approvedAt }) => approvedAt <= now(shop))
  shop.storeApplications = shop.storeApplications.filter((application) => !due.includes(application))
  for (const application of due) approve(shop, application)
})

/** A group for each visitor and day, the latest first. `bucket` counts the days back, up to 3. */
function visitorGroups(shop: Shop, store: Store) {
  const groups = new Map<string, { bucket: number; day: string; visits: Visit[] }>()
  // Visits are walked from the latest back, and a Map keeps the order in which keys were first
  // added, so the groups come out by their latest visit. Setting an existing key again doesn't
  // move it.
  for (const visit of shop.visits.filter(({ storeId }) => storeId === store.id).sort((a, b) => b.at - a.at)) {
    const day = dayOf(visit.at)
    // Today gives 0 and yesterday 1; a visit five days ago gives 5, capped to 3. Both times are
    // cut to the start of their day, so the hour of the visit doesn't matter.
    const bucket = Math.min((startOfDay(now(shop)) - startOfDay(visit.at)) / DAY, 3)
    const group = groups.get(`${day} ${visit.userId}`) ?? { bucket, day, visits: [] }
    groups.set(`${day} ${visit.userId}`, { ...group, visits: [...group.visits, visit] })
  }
  return [...groups.values()]
}

/**
 * Cuts characters 11 to 15 out of the `dateTime` text, which is hours and minutes as long as a
 * ten-character date and one separator come first. If the user isn't found, avatar and account
 * stay undefined.
 */
function visitRecord(shop: Shop, { userId, event, at }: Visit): VisitRecord {
  const user = byId(shop.users, userId)
  return { headimgurl: user?.avatar, zhanghao: user?.account, event, add_time: dateTime(at).slice(11, 16) }
}

function figuresOf(shop: Shop, store: Store): StoreFigures {
  const today = startOfDay(now(shop))
  const orders = ordersOf(shop, store)
  const duties = dutiesOf(shop, store, orders)
  // Only sales and collections since the start of today count as income; other movements, such as
  // the transfer made on closing, are left out.
  const income = walletEntries(shop, store).filter(
    ({ at, kind }) => at >= today && ['sale', 'collection'].includes(kind),
  )
  // `visitor_num` counts visitor groups over all days, so one person who came on two days adds 2.
  return {
    order_num: orders.filter(({ createdAt }) => createdAt >= today).length,
    order_num1: duties.send_num,
    order_num2: duties.return_num,
    visitor_num: visitorGroups(shop, store).length,
    income: money(sum(income, ({ amount }) => amount)),
    account_money: money(store.balance),
  }
}

/**
 * Checks the store first and the pickup store second. A place belonging to another store gets the
 * same answer as one that doesn't exist.
 */
function ownPickupStore(context: Context, { shop_id, id }: { shop_id?: string; id?: string }) {
  const store = ownStore(context, shop_id)
  const place = byId(context.shop.pickupStores, id)
  return place?.storeId === store.id ? place : refuse('门店不存在')
}

const pickupRow = (place: PickupStore) => ({
  id: place.id,
  name: place.name,
  mobile: place.mobile,
  business_hours: place.hours,
  is_default: Number(place.isDefault),
  ...regionNames(place),
})

/** Takes the default from the store's other pickup stores, if this one claims it. */
function pickupStoreFrom(shop: Shop, storeId: number, fields: Wire<'app/mch/add_store'>) {
  const { name, mobile, business_hours: hours } = fields
  if (!name || !mobile || !hours) refuse('请完善门店信息')
  const record = { storeId, name, mobile, hours, isDefault: fields.is_default === '1', ...addressFrom(fields) }
  // Comes after the required fields and the address have been read, so a form refused there leaves
  // the current default as it was. On an edit, the place being edited is cleared here too and gets
  // its flag back when the caller assigns the record to it.
  if (record.isDefault) for (const other of shop.pickupStores) if (other.storeId === storeId) other.isDefault = false
  return record
}

export const myStore = {
  'app/mch/ownIndex': (_fields, context) => {
    const { shop } = context
    const user = signedIn(context)
    const store = storeOwnedBy(shop, user)
    const offers = { zx: true, coupon_status: true }
    const inReview = shop.storeApplications.some(({ userId }) => userId === user.id)
    // The status is 0 with neither store nor application, 1 while an application is pending, and 2
    // further down once the store exists.
    if (!store) return ok({ ...offers, status: Number(inReview), mch_data: {} })

    const { mayUpload, mayPickPlatformGoods } = merchantOf(shop, store)
    // `commodity_setup` collects one code for each right: a merchant who may both upload and pick
    // platform goods gets ['1', '2'], one with neither gets an empty list.
    const mch_data = {
      shop_id: store.id,
      mch_status: 1,
      commodity_setup: [...(mayUpload ? ['1'] : []), ...(mayPickPlatformGoods ? ['2'] : [])],
      isPromiseSwitch: shop.mall.storeDeposit > 0,
      isPromisePay: !!store.deposit,
      ...figuresOf(shop, store),
    }
    return ok({ ...offers, status: 2, mch_data })
  },

  'app/mch/agreement': () => ok({ name: '商户入驻协议', agreement: AGREEMENT }),

  'app/mch/verify_store_name': ({ name }, context) => {
    signedIn(context)
    freeName(context.shop, name)
    return ok()
  },

  'app/mch/apply': async (fields, context) => {
    const { shop } = context
    const user = signedIn(context)
    // The only await in this handler, placed before the checks. From here to the push nothing else
    // can run in between, so two requests from one user can't both pass the check for a pending
    // application.
    if (context.file) await keepUpload(context)
    if (storeOwnedBy(shop, user)) refuse('您已开通店铺')
    if (shop.storeApplications.some(({ userId }) => userId === user.id)) refuse('您的申请正在审核中')
    const {
      shop_information: slogan,
      shop_range: range,
      realname: realName,
      ID_number: idNumber = '',
      tel = '',
    } = fields
    if (!slogan || !range || !realName || idNumber.length !== 18 || !isPhone(tel)) refuse('请完善申请资料')

    const stated = {
      name: freeName(shop, fields.name),
      slogan,
      range,
      realName,
      idNumber,
      tel,
      address: addressFrom(fields),
    }
    // The application lies idle until the shop's clock reaches `approvedAt`; the timed step above
    // then opens the store.
    shop.storeApplications.push({ userId: user.id, ...stated, approvedAt: now(shop) + REVIEW_TIME })
    return ok()
  },

  'app/mch/into_set_shop': ({ shop_id }, context) => {
    const store = ownStore(context, shop_id)
    const { range, realName, idNumber, tel } = merchantOf(context.shop, store)
    const settings = {
      logo: store.logo,
      name: store.name,
      shop_information: store.slogan,
      shop_range: range,
      realname: realName,
      ID_number: idNumber,
      tel,
      cashable_money: money(store.balance),
      is_open: store.open ? 1 : 2,
    }
    return ok({ list: [{ ...settings, ...regionNames(store.address) }] })
  },

  'app/mch/set_shop': async (fields, context) => {
    const store = ownStore(context, fields.shop_id)
    const merchant = merchantOf(context.shop, store)
    // One request changes one setting, and the first match in this order wins: with both a name
    // and a phone number sent, only the name is saved. An uploaded file goes before all of the
    // fields.
    if (context.filePart === 'file') store.logo = await keepUpload(context)
    else if (fields.name) store.name = freeName(context.shop, fields.name, store)
    else if (fields.shop_information) store.slogan = fields.shop_information
    else if (fields.shop_range) merchant.range = fields.shop_range
    else if (fields.tel) merchant.tel = isPhone(fields.tel) ? fields.tel : refuse('请填写正确的联系电话')
    else if (fields.is_open) store.open = fields.is_open === '1'
    else if (fields.address) store.address = addressFrom(fields)
    else refuse('没有要修改的内容')
    return ok()
  },

  'app/mch/cancellation_shop': ({ shop_id }, context) => {
    const { shop } = context
    const store = ownStore(context, shop_id)
    // Paid, but neither received nor closed. Unpaid orders don't hold up the closing of a store.
    const open = ({ paidAt, receivedAt, closedAt }: Order) => paidAt && !receivedAt && !closedAt
    if (ordersOf(shop, store).some(open)) refuse('店铺还有未完成的订单，暂不能注销')
    returnDeposit(shop, store)
    // Read before the first transfer, which takes this amount out of the store. The second
    // transfer has to pay the owner the same sum, not what is left.
    const { balance } = store
    moveMoney(shop, store, -balance, 'transfer')
    moveMoney(shop, signedIn(context), balance, 'transfer')
    // The store record stays, without an owner, so records that carry its id still find it. Its
    // name stays taken as well, because `freeName` searches all stores.
    Object.assign(store, { ownerId: null, open: false })
    // Touches only goods that are on sale; goods with any other status keep it.
    for (const goods of shop.goods)
      if (goods.storeId === store.id && goods.status === 'onSale') goods.status = 'offShelf'
    return ok()
  },

  'app/mch/see_my_store': ({ shop_id }, { shop }) => {
    const store = findStore(shop, shop_id)
    return ok({ list: shop.pickupStores.filter(({ storeId }) => storeId === store.id).map(pickupRow) })
  },

  'app/mch/edit_store_page': (fields, context) => {
    const { id, business_hours, ...row } = pickupRow(ownPickupStore(context, fields))
    return ok({ list: { ...row, business_hours: [business_hours] } })
  },

  'app/mch/add_store': (fields, context) => {
    const { shop } = context
    const record = pickupStoreFrom(shop, ownStore(context, fields.shop_id).id, fields)
    shop.pickupStores.push({ id: nextId(shop.pickupStores), ...record })
    return ok(undefined, '添加成功')
  },

  'app/mch/edit_store': (fields, context) => {
    const place = ownPickupStore(context, fields)
    // The new record carries no id, so the place keeps its own, and orders that refer to it still
    // match.
    Object.assign(place, pickupStoreFrom(context.shop, place.storeId, fields))
    return ok(undefined, '修改成功')
  },

  'app/mch/del_store': (fields, context) => {
    const { shop } = context
    const place = ownPickupStore(context, fields)
    // Relies on the order statuses being numbers in the order of progress: everything up to and
    // including `toReceive` still needs the place.
    const awaited = shop.orders.some(
      ({ pickup, status }) => pickup?.pickupStoreId === place.id && status <= STATUS.toReceive,
    )
    if (awaited) refuse('该门店还有待自提的订单')
    shop.pickupStores = shop.pickupStores.filter((other) => other !== place)
    return ok(undefined, '删除成功')
  },

  'app/mch/my_wallet': ({ shop_id }, context) =>
    ok({ account_money: money(ownStore(context, shop_id).balance), illustrate: WITHDRAWAL_NOTES }),

  'app/mch/shop_customer': ({ shop_id, page }, context) => {
    const { shop } = context
    // The page number arrives counted from 0 while `pageOf` counts from 1, so '0' asks for page
    // '1'.
    const groups = pageOf(visitorGroups(shop, ownStore(context, shop_id)), String(Number(page) + 1))
    // Spreads the groups of this page over four lists by age. Each list is headed by the day of
    // its latest group, so the last one, which mixes all days from three back, shows just the most
    // recent of them. A list without visitors is an empty array.
    const [list1, list2, list3, list4] = [0, 1, 2, 3].map((bucket): VisitorBucket => {
      const own = groups.filter((group) => group.bucket === bucket)
      return own[0]
        ? { time: own[0].day, res: own.map(({ visits }) => visits.map((visit) => visitRecord(shop, visit))) }
        : []
    })
    return ok({ num: groups.length, list: groups.length ? { list1, list2, list3, list4 } : [] })
  },
} satisfies Area
