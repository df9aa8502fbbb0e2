/*
 * Serves the community pages: favourites of several kinds, news channels and articles,
 * advertisement texts, staff, and salons with their members and applications. The list requests
 * filter or resolve shop records, cut a page where they take page fields, and map the result to
 * reply rows. Reading is open to visitors, while collecting and applying need a signed-in user.
 * Opening an article is also a write, since it raises the view count.
 */
import type { NewsArticle, Shop } from '../records'
import type { Salon } from '../records/community/people'
import { byId, ok, pageOf, refuse, signedIn, type Area, type Context, type Wire } from '../handlers'
import { fileApplication, filled, inUtc, memberCard } from '../rules/community'
import { addFavourite, findFavourite, removeFavourite, type Favourite } from '../rules/favourites'

/**
 * Returns the exact argument list that adding and finding a favourite take, so callers spread it.
 * Both the type and the record must exist, so nothing can be collected that isn't there.
 */
function favouriteTarget({ type = '', indexId }: Wire<'app.collection.clickCollection'>, context: Context) {
  const { shop } = context
  const user = signedIn(context)
  // The type picks the kind together with the records to search, because an id alone doesn't tell
  // a meeting from an article or a store.
  const kinds: Record<string, [Favourite['kind'], { id: number }[]]> = {
    TVN_SZFL_001: ['meeting', shop.community.meetings],
    TVN_SZFL_002: ['article', shop.news],
    TVN_SZFL_003: ['store', shop.stores],
    TVN_SZFL_004: ['salon', shop.community.salons],
  }
  const [kind, records] = kinds[type] ?? refuse('收藏类型错误')
  return [shop, user, kind, (byId(records, indexId) ?? refuse('收藏的内容不存在')).id] as const
}

const articleRow = (shop: Shop, article: NewsArticle) => ({
  id: article.id,
  title: article.title,
  titleImg: article.pictures.join(','),
  shortTxt: article.summary,
  originTime: inUtc(article.publishedAt),
  channelName: byId(shop.newsChannels, article.channelId)?.name,
  viewCount: article.views,
})

const findSalon = (shop: Shop, id: string | undefined) => byId(shop.community.salons, id) ?? refuse('沙龙不存在')

/**
 * The total counts the listed store ids, so it can exceed the members shown, where ids without a
 * store are left out.
 */
const salonRow = ({ id, name, icon, summary, storeIds }: Salon) => ({
  id,
  name,
  titleImg: icon,
  description: summary,
  total: storeIds.length,
})

export const community = {
  'app.collection.clickCollection': (fields, context) => {
    addFavourite(...favouriteTarget(fields, context))
    return ok()
  },

  'app.collection.cancleCollection': (fields, context) => {
    const favourite = findFavourite(...favouriteTarget(fields, context))
    // Cancelling something that was never collected succeeds as well, so a repeated request does
    // no harm.
    if (favourite) removeFavourite(context.shop, favourite)
    return ok()
  },

  'admin.channel.list': ({ parentId }, { shop }) => {
    // Returns a single level of the tree; a missing parentId becomes NaN, which equals no
    // channel's parent.
    const level = shop.newsChannels.filter((channel) => channel.parentId === Number(parentId))
    return ok({ list: level.map(({ id, name, banners }) => ({ id, name, banner: banners.join(',') })) })
  },

  'admin.content.list': ({ channelId, pageNo, pageSize, recommend }, { shop }) => {
    // An article is found under its own channel, under that channel's parent, and under 0, which
    // stands for all channels. One in channel 7 with parent 2 matches 0, 7 and 2, but no ancestor
    // above 2.
    const inChannel = ({ channelId: own }: NewsArticle) =>
      [0, own, byId(shop.newsChannels, own)?.parentId].includes(Number(channelId))
    const found = shop.news.filter((article) => inChannel(article) && (!recommend || article.recommended))
    return ok({ list: pageOf(found, pageNo, pageSize).map((article) => articleRow(shop, article)) })
  },

  'app.content.detail': ({ id }, { shop, user }) => {
    const article = byId(shop.news, id) ?? refuse('文章不存在')
    // Raised before the row is built, so the reply counts this reading: a count of 10 is returned
    // as 11.
    article.views++
    return ok({
      ...articleRow(shop, article),
      origin: `${shop.mall.name}秘书处`,
      publishTime: inUtc(article.publishedAt),
      txt: article.content,
      collected: !!findFavourite(shop, user, 'article', article.id),
    })
  },

  'app.advertising.txt': ({ id }, { shop }) => {
    // Advertisements that open something other than an article return an empty text, not a
    // refusal.
    const { opens } = byId(shop.advertisements, id) ?? refuse('广告不存在')
    return ok({ txt: 'article' in opens ? opens.article : '' })
  },

  'wx.staff.list': ({ staffId, pageNo, pageSize }, { shop }) => {
    const found = shop.community.staff.filter(({ id }) => !staffId || id === Number(staffId))
    // Post ids are positions counted from 1, not stored ids, so they shift when a person's posts
    // are reordered.
    const list = pageOf(found, pageNo, pageSize).map(({ id, name, portrait, posts, profile }) => ({
      id,
      name,
      headUrl: portrait,
      postList: posts.map((postName, at) => ({ id: at + 1, postName })),
      content: profile,
    }))
    return ok({ list })
  },

  'admin.salon.list': (_fields, { shop }) => ok({ list: shop.community.salons.map(salonRow) }),

  'admin.salon.editSalon': ({ id }, { shop, user }) => {
    const salon = findSalon(shop, id)
    const collected = !!findFavourite(shop, user, 'salon', salon.id)
    return ok({ ...salonRow(salon), bannerImg: salon.banner, txt: salon.introduction, collected })
  },

  'admin.salonCustomer.salonList': ({ salonId, pageNo, pageSize }, { shop, user }) => {
    const members = findSalon(shop, salonId).storeIds.flatMap((id) => byId(shop.stores, id) ?? [])
    return ok({ list: pageOf(members, pageNo, pageSize).map((store) => memberCard(shop, store, user, 3)) })
  },

  'admin.salonCustomerAuditor.addWxSalonCustomer': ({ salonId, company, name, phone }, context) => {
    // The arguments are evaluated first and in order, so a visitor or an unknown salon is refused
    // before anything is filed.
    fileApplication(context.shop, signedIn(context), {
      kind: 'salon',
      salonId: findSalon(context.shop, salonId).id,
      company: filled(company),
      contact: filled(name),
      phone: filled(phone),
    })
    return ok()
  },
} satisfies Area
