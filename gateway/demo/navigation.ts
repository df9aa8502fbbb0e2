/*
 * Builds the navigation data of the demo: banners, the icon strip, service zones, footer tabs and
 * guide pictures. Small helpers turn a name, a picture name and a route into an entry, and pic
 * turns picture names into paths. Each create function returns new objects, so shops do not share
 * them.
 */
import type { Banner, FooterEntry, NavIcon, ServiceZone } from '../records/navigation'
import { pic, type PicturePath } from '../records/values'

/**
 * The first two routes open a store by its shop_id, so those ids must match stores that exist in
 * the demo; the third leads to the marketing activities page.
 */
export const createBanners = (): Banner[] => [
  { id: 1, image: pic('banner-tea'), route: '/pagesA/store/store?shop_id=1' },
  { id: 2, image: pic('banner-harvest'), route: '/pagesA/store/store?shop_id=2' },
  { id: 3, image: pic('banner-office'), route: '/pagesD/marketingActivities/index' },
]

/**
 * The image is typed as a plain string, so a misspelt picture name passes the type check and only
 * shows up as a missing picture.
 */
const entry = (name: string, image: string, route: string) => ({ name, image: pic(image), route })

/**
 * Takes the same arguments as entry, through Parameters, so the two signatures cannot drift apart.
 * It only adds the membersOnly flag; an entry without the flag leaves the property out instead of
 * setting it to false.
 */
const gated = (...given: Parameters<typeof entry>) => ({ ...entry(...given), membersOnly: true })

/** The home tab's strip, which scrolls. It also leads to the pages that no other page links to. */
export const createNavIcons = (): NavIcon[] => [
  entry('限时秒杀', 'nav-flash', '/pagesB/seckill/seckill'),
  entry('超值拼团', 'nav-group', '/pagesA/group/group'),
  entry('领券中心', 'nav-coupon', '/pagesA/shop/coupon'),
  gated('我的店铺', 'nav-my-store', '/pagesA/myStore/myStore'),
  entry('积分商城', 'nav-points', '/pagesB/integral/integral'),
  entry('竞拍专场', 'nav-auction', '/pagesA/bidding/bidding'),
  entry('新品上市', 'nav-new', '/pagesB/home/proList?type=1'),
  entry('优选店铺', 'nav-stores', '/pagesB/home/mchList'),
  entry('满199减30', 'nav-reduction', '/pagesB/home/substration?id=1'),
  gated('每日签到', 'nav-sign', '/pagesA/shop/sign'),
  entry('选择地区', 'nav-region', '/pagesB/home/chooseArea'),

  // account
  gated('账号设置', 'nav-settings', '/pagesB/setUp/setUp'),

  // wallet, points and membership
  gated('我的钱包', 'nav-wallet', '/pagesB/myWallet/myWallet'),
  gated('银行卡', 'nav-cards', '/pagesB/myWallet/bankCard'),
  entry('邀请有奖', 'nav-invite', '/pagesA/shop/invite'),
  gated('开通会员', 'nav-member', '/pagesA/vip/vip?toBack=1'),
  gated('会员中心', 'nav-club', '/pagesA/vipClub/vipClub'),
  gated('我的优惠券', 'nav-my-coupons', '/pagesE/my/mycoupon'),
  entry('会员说明', 'nav-usage', '/pagesE/my/gradeUse'),

  // flash sales, presales and auctions
  entry('商品预售', 'nav-presale', '/pagesC/preSale/preSale'),
  gated('我的预售', 'nav-my-presales', '/pagesC/preSale/myPreSale'),
  gated('我的竞拍', 'nav-auction', '/pagesA/bidding/bidding_my'),

  // groups and bargains
  gated('我的拼团', 'nav-team', '/pagesA/group/groupOrder'),
  entry('疯狂砍价', 'nav-reduction', '/pagesA/bargain/bargain?topTabBar=true'),

  // distribution
  gated('我的团队', 'nav-downline', '/pagesA/distribution/distribution_team'),
  gated('分销排行', 'nav-ranking', '/pagesA/distribution/fxRanking'),
  entry('礼包商品', 'nav-packages', '/pagesA/distribution/fxPackageProduct'),
  gated('佣金明细', 'nav-commissions', '/pagesA/distribution/distribution_flow'),

  // community
  entry('商会动态', 'nav-news', '/pages/tabBar/news?id=1'),
  entry('会员故事', 'nav-stories', '/pages/tabBar/news?id=2'),
  entry('商会活动', 'nav-meeting', '/pages/tabBar/meeting'),
  entry('产业沙龙', 'nav-salon', '/pagesD/salon/list'),
  entry('企业地图', 'nav-map', '/pagesD/enterprise/enterprise-map'),
  entry('商会企业', 'nav-chamber', '/pagesD/category/commerce'),
  entry('协会企业', 'nav-association', '/pagesD/category/association'),
  entry('商会团队', 'nav-team', '/pages/tabBar/team'),
  entry('电子名片', 'nav-card', '/pagesD/ecard/deatils?mobile=13800138006'),
  entry('党建中心', 'nav-party', '/pagesD/party/building'),
  entry('入会申请', 'nav-join', '/pagesD/apply/hosting'),
  entry('注册申请', 'nav-regist', '/pagesD/registApply/registApply'),
  entry('供需发布', 'nav-publish', '/pagesD/apply/share-resource'),

  // the merchant's store
  gated('店铺设置', 'nav-store-setup', '/pagesA/myStore/storeSetup'),
  gated('活动报名', 'nav-campaigns', '/pagesA/myStore/platform_activities'),

  // the merchant's products and orders
  gated('拼团管理', 'nav-group', '/pagesA/myStore/fight_manage'),
  gated('秒杀订单', 'nav-flash', '/pagesA/myStore/MsIndex'),
  gated('收款码', 'nav-wallet', '/pagesA/myStore/cashier'),
]

/**
 * Each zone is a navigation entry with a subtitle. The route of the last one is a label, not a
 * page path, so code that follows these routes cannot assume a leading slash.
 */
export const createServiceZones = (): ServiceZone[] => [
  { ...entry('商户入驻', 'service-join', '/pagesA/myStore/myStore'), subtitle: '三步开店，当日审核' },
  { ...entry('供需对接', 'service-trade', '/pagesD/demand/index'), subtitle: '找货源找合作' },
  { ...entry('在线客服', 'service-kf', '在线客服'), subtitle: '有问必答' },
]

/**
 * One icon name yields two pictures: 'cart' needs both tab-cart and tab-cart-active. The page name
 * is kept apart from the icon name because they can differ, as with allGoods and showroom. The
 * route is always placed under /pages/tabBar/, so a page elsewhere cannot be a tab through this
 * helper.
 */
const tab = (name: string, page: string, icon: string): FooterEntry => ({
  route: `/pages/tabBar/${page}`,
  name,
  icon: pic(`tab-${icon}`),
  activeIcon: pic(`tab-${icon}-active`),
})

/**
 * The array order is the order of the tabs in the data.
 */
export const createFooter = (): FooterEntry[] => [
  tab('首页', 'home', 'home'),
  tab('展厅', 'allGoods', 'showroom'),
  tab('企业', 'enterprise', 'enterprise'),
  tab('购物车', 'shoppingCart', 'cart'),
  tab('我的', 'my', 'my'),
]

/**
 * map also hands pic the index and the array, so pic can be passed bare like this only while it
 * takes no meaning from further arguments.
 */
export const createGuidePictures = (): PicturePath[] => ['guide-1', 'guide-2', 'guide-3'].map(pic)
