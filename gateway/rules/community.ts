/*
 * Builds the views of a member store that the app shows, and takes applications through to
 * approval. The directory's card is the base: the member's card adds labels to it, and the about
 * page picks its fields from that. Applications are filed with a review time, and a timed rule
 * settles them, along with demands, once that time has come.
 */
import type { AboutUs } from '@/api/account'
import type { EnterpriseCard } from '@/api/enterprises'
import type { DateTime, Instant, Shop, Store, User } from '../records'
import type { Application } from '../records/community/demands'
import { figure, paragraphs } from '../records/values'
import { byId, money, nextId, refuse } from '../handlers'
import { dateTime, instantOf, now, REVIEW_TIME, timed } from './clock'
import { fullAddress } from './delivery'
import { findFavourite } from './favourites'
import { goodsOf } from './stores'
import { cheapestSku } from './views'

/** The community's times travel in UTC, and the app shows them eight hours later. */
export const inUtc = (time: DateTime) => new Date(instantOf(time)).toISOString()

/**
 * Returns the trimmed text. Blank text trims to an empty string and is refused just like a missing
 * one.
 */
export const filled = (text: string | undefined) => text?.trim() || refuse('请填写完整信息')

export const profileOf = (shop: Shop, store: Store) => byId(shop.community.enterprises, store.id)

export const serviceTypes = (shop: Shop, store: Store) => [
  ...store.services,
  ...(profileOf(shop, store)?.memberOf ?? []),
]

/**
 * With the default `productNum` of 0 the product map is empty.
 */
export function enterpriseCard(shop: Shop, store: Store, user: User | undefined, productNum = 0) {
  const { id, name, company, logo, slogan, cover, open, latitude, longitude } = store
  // A store without a profile counts as placed; `unplaced` in a profile blanks both coordinates.
  const placed = !profileOf(shop, store)?.unplaced
  return {
    id,
    name,
    company,
    address: fullAddress(store.address),
    merchant_logo: logo,
    posterContent: slogan,
    appBg: cover,
    appId: open ? `wx-demo-store-${id}` : '',
    lat: placed ? String(latitude) : '',
    lng: placed ? String(longitude) : '',
    collected: !!findFavourite(shop, user, 'store', id),
    productMap: goodsOf(shop, store)
      .slice(0, productNum)
      .map((goods) => ({
        id: goods.id,
        cover_map: goods.pictures[0],
        product_title: goods.title,
        vip_yprice: money(cheapestSku(goods).price),
      })),
  } satisfies EnterpriseCard
}

/** As a favourite or a salon's member, whose labels travel under another name than the directory's. */
export const memberCard = (shop: Shop, store: Store, user: User | undefined, productNum = 0) => ({
  ...enterpriseCard(shop, store, user, productNum),
  serviceType: serviceTypes(shop, store).join(),
})

export function aboutEnterprise(shop: Shop, id: string, user: User | undefined): AboutUs {
  const store = byId(shop.stores, id) ?? refuse('商户不存在')
  const { name, company, merchant_logo, serviceType, collected, address } = memberCard(shop, store, user)
  return {
    aboutus: paragraphs(`${store.slogan}。${company}是${shop.mall.name}的会员企业。`) + figure(store.cover),
    aboutusImg: store.cover,
    customerModel: { name, company, merchant_logo, serviceType, collected, workMobile: store.phone },
    address: { address_xq: address },
  }
}

export function fileApplication(
  shop: Shop,
  user: User,
  form: Omit<Application, 'id' | 'userId' | 'state' | 'createdAt'>,
) {
  const { applications } = shop.community
  // `form` is spread first, so it can't override the fields set here. New applications go to the
  // front.
  applications.unshift({
    ...form,
    id: nextId(applications),
    userId: user.id,
    state: 'pending',
    createdAt: dateTime(now(shop)),
    reviewAt: now(shop) + REVIEW_TIME,
  })
}

/**
 * A record without `reviewAt` gets Infinity and so never falls due.
 */
export const isDue = (shop: Shop, { reviewAt = Infinity }: { reviewAt?: Instant }) => reviewAt <= now(shop)

// Bears repeating, since a settled record no longer matches the state that is looked for. An
// application filed at 10:00 is approved by the first run at or after 10:05.
timed((shop) => {
  const { applications, demands } = shop.community
  for (const each of applications) if (each.state === 'pending' && isDue(shop, each)) each.state = 'approved'
  for (const each of demands) if (each.status === '待审核' && isDue(shop, each)) each.status = '对接中'
})
