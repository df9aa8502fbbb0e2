/*
 * Answers what the app needs around its pages: the mall's identity, the footer, advertisements,
 * guide pictures, service addresses, the state of the login, and the legal texts. Most of it is
 * read straight from the shop record and reshaped to the field names that the client expects. What
 * changes state is small: binding a referrer, keeping an uploaded picture, and noting who has
 * closed the advertisements.
 */
import { paragraphs } from '../records/values'
import { ok, perShop, refuse, signedIn, type Area } from '../handlers'
import { keepUpload } from '../pictures'
import { bindReferrer } from '../rules/distribution'

/** Tokens of those who have closed an advertisement; all visitors count as one. */
const adsClosedBy = perShop(() => new Set<string>())

/**
 * Sets the title as a heading over one paragraph per clause. The sign-in area builds its notice on
 * closing an account with it too.
 */
export const agreement = (title: string, ...clauses: string[]) =>
  ok({ content: `<h2>${title}</h2>${paragraphs(...clauses)}` })

/**
 * In app/login/token, a token that no longer has a user is refused as expired, while a visitor
 * without a token gets a login_status of 0. An mch_id that is missing or not a number becomes 0 in
 * the service address.
 */
export const shell = {
  'wx.index.store': ({ appId }, { shop: { mall } }) =>
    appId === mall.appId
      ? ok({
          id: mall.id,
          name: mall.name,
          company: mall.company,
          posterUrl: mall.poster,
          merchant_logo: mall.logo,
          posterContent: mall.slogan,
          grey: mall.grey,
          wxFileName: mall.skin,
        })
      : refuse('商城不存在', 400),

  'app/url/geturl': ({ get, mch_id = '' }, { origin }) =>
    ok(get === 'kefu_url' ? { kefu_url: `${origin}/web/service?mch_id=${Number(mch_id) || 0}` } : undefined),

  'app/index/get_membership_status': () => ok({ membership_status: 1 }),

  'app/login/token': (_fields, { token, user }) =>
    token && !user ? refuse('登录已过期，请重新登录', 500) : ok({ login_status: user ? 1 : 0 }),

  'app/login/chang_pid': ({ pid }, context) => {
    const { shop } = context
    const user = signedIn(context)
    // The pid is the public userId, not the numeric id, and an unknown one is refused here before
    // anything is bound.
    const referrer = shop.users.find(({ userId }) => userId === pid) ?? refuse('推荐人不存在')
    bindReferrer(shop, user, referrer)
    return ok()
  },

  'app/mch/uploadImgs': async (_fields, context) => {
    // This comes first, so that an upload from a visitor who is not signed in is not kept.
    signedIn(context)
    return ok(await keepUpload(context))
  },

  'app.version.getNewVerion': ({ platform }) =>
    platform === '1' || platform === '2' ? ok(null) : refuse('平台参数错误'),

  'app/index/footer': (_fields, { shop }) =>
    ok({
      footList: shop.footer.map(({ route, name, icon, activeIcon }) => ({
        url: route,
        name,
        image_choose: activeIcon,
        image_unchoose: icon,
      })),
    }),

  'app.advertising.list': ({ position }, { shop, token }) => {
    // Closing is remembered per token, not per advertisement or position, so one closing empties
    // the list at all positions.
    const offered = adsClosedBy(shop).has(token) ? [] : shop.advertisements.filter((ad) => ad.position === position)
    // An advertisement that opens a route is sent as pageType 2 with that route as its url; others
    // are 1 with an empty url.
    return ok({
      list: offered.map(({ id, image, opens }) => ({
        id,
        adImage: image,
        pageType: 'route' in opens ? 2 : 1,
        bannerModel: { url: 'route' in opens ? opens.route : '' },
      })),
    })
  },

  'app.advertising.close': (_fields, { shop, token }) => {
    adsClosedBy(shop).add(token)
    return ok()
  },

  'app/index/guided_graph': (_fields, { shop }) => ok(shop.guidePictures.map((image) => ({ image }))),

  'app/plugins/getPluginInfo': ({ pluginCode }, { origin }) =>
    pluginCode === 'presell' ? ok({ pluginInfo: { jump_address: `${origin}/web/presell` } }) : refuse('插件不存在'),

  'app/login/register_agreement': (_fields, { shop }) =>
    agreement(
      '用户服务协议',
      `欢迎使用${shop.mall.name}商城。本协议由您与${shop.mall.company}订立，注册或登录即表示您已阅读并同意。`,
      '一、账号。请使用本人手机号注册并妥善保管密码，账号下的操作视为您本人的行为。',
      '二、交易。商品由会员企业销售并发货，价格与库存以提交订单时为准。',
      '三、售后。除定制商品与生鲜外，签收后七日内可申请退货。',
      '四、注销。您可以随时在“个人资料”中注销账号。',
    ),

  'app/login/privacy_agreement': (_fields, { shop }) =>
    agreement(
      '隐私政策',
      '一、我们只收集完成交易所必需的信息：手机号、收货地址、订单记录，实名认证的姓名与身份证号，以及提现所用的银行卡。',
      '二、相机、相册与位置仅在您使用相应功能时申请，拒绝授权不影响其他功能。',
      '三、除发货与法律要求外，我们不向任何第三方提供您的信息。',
      `四、如需查询、更正或删除个人信息，请联系 ${shop.mall.email}。`,
    ),
} satisfies Area
