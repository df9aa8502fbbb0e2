import type { Locator } from '@playwright/test'
import type { Route } from '@/routes'
import type { Shop } from '../../gateway/records'
import { demoOrder } from '../../gateway/demo/orderHistory'
import { subjectOf } from '../../gateway/rules/afterSales'
import { earningsOf } from '../../gateway/rules/distribution'
import { AUCTIONS, MINE, winnersConfirm } from '../auctions/auctions'
import { OWN_PRODUCTS } from '../../gateway/demo/products'
import { productOf, SAMPLES, type App, type Server } from '../harness'

/** How a screen opens filled against the demo shop. */
export interface Screen {
  query?: string | ((shop: Shop) => string)
  /** By default `demo`; the empty text is a visitor. */
  user?: string
  storage?: Record<string, unknown>
  /** Stages what the demo shop doesn't have by itself. */
  stage?(server: Server): unknown
  /** For a screen that needs another's hand-over: the address to start at, and the control there that opens it. */
  via?: { from: string; control(app: App): Locator | Promise<Locator> }
  /** For a screen that only passes its visitor on. */
  leadsTo?: Route
  /** The button that leads away, where it has no arrow. */
  wayBack?: string
  /** All that it shows is an empty state. */
  bare?: boolean
}

const visitor = (query = ''): Screen => ({ query, user: '' })
const merchant = (query = '', storage = {}): Screen => ({
  query,
  user: 'merchant',
  storage: { shop_id: 1, ...storage },
})
const EDITED = `pageStatus=editor&p_id=${OWN_PRODUCTS.twoAttributes}`
const fromEditor = (label: string): Screen => ({
  ...merchant(),
  via: { from: `/pagesA/myStore/uploadPro?${EDITED}`, control: (app) => app.top.getByText(label, { exact: true }) },
})
const parcels = (shop: Shop) => `sNo=${demoOrder(shop, 'parcels').sNo}`
const order = (name: Parameters<typeof demoOrder>[1]) => (shop: Shop) => `order_id=${demoOrder(shop, name).id}`
const receivedLine = (rest: string) => (shop: Shop) =>
  `order_details_id=${demoOrder(shop, 'received').lines[0]!.id}&${rest}`
const toShip = (shop: Shop) =>
  shop.orders
    .filter(({ status, parts }) => status === 1 && parts[0]?.storeId === 1)
    .find(({ lines }) => lines.length > 2)!

function pendingRequest(shop: Shop) {
  const { order, line } = shop.afterSales
    .filter(({ progress }) => progress === 0)
    .map((record) => subjectOf(shop, record))
    .find(({ line }) => line.storeId === 1)!
  return `sNo=${order.sNo}&order_details_id=${line.id}`
}

const lineOf = (shop: Shop, goodsId: number) =>
  shop.orders.flatMap(({ lines }) => lines).find((line) => line.goodsId === goodsId)!

export const SCREENS = {
  shell: {
    '/pages/index/index': visitor(),
    '/pages/index/share': { query: 'pages=goodsDetailed&productId=6', leadsTo: '/pagesE/goods/goodsDetailed' },
    '/pages/tabBar/upgrade-popup': {
      query: 'local_storage_key=__package_info__',
      wayBack: '暂不更新',
      storage: {
        __package_info__: { title: '新版本', contents: '更快', url: 'https://apps.example/app', versionName: '2.0' },
      },
    },
    '/pagesC/shareDemo/shareDemo': {},
    '/pagesC/webView/preSale': {},
    '/pagesC/webView/webView': { query: 'formId=4&title=对接' },
    '/pagesD/404/404': { stage: (server) => server.answer('wx.index.store', { code: 500 }), bare: true },
  },
  account: {
    '/pages/tabBar/my': {},
    '/pagesE/login/agreement': visitor('type=2'),
    '/pagesE/login/login': visitor(),
    '/pagesE/login/register': visitor(),
    '/pagesE/login/retrievepassword': visitor(),
    '/pagesE/my/aboutMe': {},
    '/pagesE/my/authentication': { user: 'merchant2' },
    '/pagesE/my/authorization': {},
    '/pagesE/my/closeAccount': {},
    '/pagesE/my/myInfo': {},
    '/pagesB/setUp/setUp': {},
    '/pagesB/setUp/bindPhone': { user: 'nophone' },
    '/pagesB/setUp/changePhone': {},
    '/pagesB/setUp/loginPassword': {},
    '/pagesB/setUp/payment': {},
    '/pagesB/setUp/paymentPassword': {},
  },
  catalogue: {
    '/pages/tabBar/home': {},
    '/pages/tabBar/allGoods': {},
    '/pages/tabBar/shoppingCart': {},
    '/pagesA/search/search': { storage: { history: ['茶', '保温杯'] } },
    '/pagesA/search/searchResult': { query: 'searchtxt=茶' },
    '/pagesA/store/store': { query: 'shop_id=1' },
    '/pagesB/home/chooseArea': {},
    '/pagesB/home/mchList': {},
    '/pagesB/home/proList': { query: 'type=1' },
    '/pagesB/home/substration': { query: 'id=1' },
    '/pagesD/marketingActivities/index': {},
    '/pagesE/collection/collection': {},
    '/pagesE/collection/discover': { query: 'pro_id=2' },
    '/pagesE/goods/goods': { query: 'cid=1&name=茶酒饮品&shop_id=1' },
    '/pagesE/goods/goodsDetailed': { query: 'pro_id=2' },
  },
  checkout: {
    '/pagesE/address/receivingAddress': { query: 'state_manage=2' },
    '/pagesE/address/addAddress': { query: 'state_addre=2&addr_id=1' },
    '/pagesE/pay/orderDetailsr': { query: `product=${productOf(SAMPLES.gift)}` },
    '/pagesE/order/order_payment': { query: order('unpaid') },
    '/pagesE/pay/payResult': { query: 'payment_money=12.5&sNo=GM1' },
    '/pages/tabBar/payForApp': {},
  },
  orders: {
    '/pagesE/order/myOrder': {},
    '/pagesE/order/orderSearch': { query: 'sreach_value=茶' },
    '/pagesE/order/order': { query: order('shipped') },
    '/pagesE/expressage/expressage': { query: parcels },
    '/pagesB/expressage/expressage': { query: parcels },
    '/pagesE/message/systemMesage': {},
    '/pagesE/message/detailedMesage': { query: 'id=12' },
    '/pagesE/message/service': {},
  },
  afterSale: {
    '/pagesA/afterSale/afterSale': {},
    '/pagesA/afterSale/afterDetail': { query: (shop) => `order_id=${shop.afterSales[0]!.lineId}` },
    '/pagesE/order/batchOrder': { query: (shop) => `orde_id=${demoOrder(shop, 'parcels').id}` },
    '/pagesA/returnGoods/returnGoods': { query: receivedLine('rType=true') },
    '/pagesA/returnGoods/refund': { query: receivedLine('rType=true&refund_type=1') },
    '/pagesE/evaluate/evaluating': { query: receivedLine('num=all') },
    '/pagesE/evaluate/evaluate': visitor('pid=8'),
    '/pagesE/evaluate/evaluatEnd': {},
  },
  wallet: {
    '/pagesB/myWallet/myWallet': {},
    '/pagesB/myWallet/recharge': {},
    '/pagesB/myWallet/rechargeSuccess': { query: 'mylei=1&money=50&_type=wx' },
    '/pagesB/myWallet/putForward': {},
    '/pagesB/myWallet/bankCard': {},
    '/pagesB/myWallet/bankCardAdd': {},
    '/pagesB/myWallet/bankCardDetail': merchant('bankName=钱塘银行&cardNum=1234&id=3&storeType=store&type=2'),
    '/pagesA/shop/invite': {},
    '/pagesA/shop/sign': {},
    '/pagesA/shop/coupon': {},
    '/pagesB/integral/integral': {},
    '/pagesB/integral/guide': {},
    '/pagesB/integral/exchange': {},
    '/pagesB/integral/integral_detail': { query: 'pro_id=6' },
    '/pagesB/integral/integral_order': { query: `id=6&product=${productOf(50)}` },
    '/pagesE/my/myScore': { query: 'signPlugin=1' },
    '/pagesB/coupon/mycoupon': {},
    '/pagesE/my/mycoupon': {},
    '/pagesB/coupon/coupon_detail': {
      storage: { order_list: '[{"pid":53},{"cid":5301},{"num":1},{"coupon":41}]', level: 0 },
    },
    '/pagesA/vip/vip': {},
    '/pagesA/vipClub/vipClub': { user: 'member' },
    '/pagesB/vip/vip_share': { user: 'member' },
    '/pagesE/my/gradeUse': {},
  },
  groups: {
    '/pagesA/group/group': visitor(),
    '/pagesA/group/groupDetailed': { query: 'pro_id=5&activity_no=PT1005' },
    '/pagesA/group/group_end': { query: (shop) => `sNo=${demoOrder(shop, 'groupForming').sNo}` },
    '/pagesA/group/payfor': {
      query: 'product={"pid":4,"cid":401,"num":1,"groupnum":2,"price":"47.92","activity_no":"PT1004"}',
    },
    '/pagesA/group/groupOrder': {},
    '/pagesA/bargain/bargain': { query: 'topTabBar=true' },
    '/pagesA/bargain/bargainIng': { query: 'proId=9&attr_id=901&order_no=B1001&brStatus=1&friend=true&bargain_id=1' },
    '/pagesA/bargain/bargainDetailsr': { query: `bargain=true&bargain_id=3&order_no=B1003&product=${productOf(10)}` },
  },
  sales: {
    '/pagesB/seckill/seckill': {},
    '/pagesB/seckill/seckill_detail': { query: 'pro_id=15&navType=1&id=1' },
    '/pagesB/seckill/seckillDetailsr': { query: 'product=[{"pid":15},{"cid":1501},{"num":1},{"sec_id":1}]' },
    '/pagesB/seckill/payResult': { storage: { payRes: '{"sNo":"MS1","order_id":1,"total":12.5}' } },
    '/pagesB/seckill/seckill_my': {},
    '/pagesC/preSale/preSale': {},
    '/pagesC/preSale/goodsDetailed': { query: 'pro_id=21' },
    '/pagesC/preSale/orderDetailsr': { query: 'product=[{"pid":21},{"cid":2101},{"num":1},{}]' },
    '/pagesC/preSale/myPreSale': {},
    '/pagesC/preSale/order': { query: order('presale') },
    '/pagesC/preSale/afterSale': {},
    '/pagesC/preSale/afterDetail': { query: (shop) => `pid=146&detailId=${lineOf(shop, 146).id}` },
  },
  auctions: {
    '/pagesA/bidding/bidding': {},
    '/pagesA/bidding/bidding_detailed': { query: `bid={"bindding_id":${AUCTIONS.manyBids},"type":1}` },
    '/pagesA/bidding/bidding_detailed_Two': { via: { from: MINE, control: (app) => app.card('盖碗') } },
    '/pagesA/bidding/bidding_record': { query: `bindding_id=${AUCTIONS.manyBids}` },
    '/pagesA/bidding/bidding_my': {},
    '/pagesA/bidding/bidding_rule': {},
    '/pagesA/bidding/bidding_address': {},
    '/pagesA/bidding/bidding_order': { via: { from: MINE, control: winnersConfirm } },
  },
  distribution: {
    '/pagesA/distribution/distribution_center': {},
    '/pagesA/distribution/apply_distribution': { query: 'fatherId=user1001', user: 'xuxiaoman' },
    '/pagesA/distribution/distribution_form': {},
    '/pagesA/distribution/distribution_result': { query: 'txId=1' },
    '/pagesA/distribution/distribution_tocashFlow': {},
    '/pagesA/distribution/distribution_flow': {},
    '/pagesA/distribution/distribution_rule': {},
    '/pagesA/distribution/distribution_order': { query: 'cur=0' },
    '/pagesA/distribution/order_detail': { query: (shop) => `sNo=${earningsOf(shop, 1)[1]!.order.sNo}` },
    '/pagesA/distribution/distribution_team': {},
    '/pagesA/distribution/fxRanking': {},
    '/pagesA/distribution/distribution_share': { query: 'fatherId=user1001' },
    '/pagesA/distribution/fxProduct': {},
    '/pagesA/distribution/fxPackageProduct': {},
  },
  community: {
    '/pages/tabBar/enterprise': visitor(),
    '/pages/tabBar/news': visitor('id=1'),
    '/pages/tabBar/meeting': {},
    '/pages/tabBar/team': visitor(),
    '/pagesD/enterprise/enterprise-detail': { query: 'id=1' },
    '/pagesD/enterprise/enterprise-map': { query: 'id=3' },
    '/pagesD/enterprise/list-enterprise': { query: 'obj={"searchKey":"茶"}' },
    '/pagesD/category/commerce': {},
    '/pagesD/category/association': {},
    '/pagesD/team/detail': { query: 'id=1' },
    '/pagesD/ecard/deatils': { query: 'mobile=13800138006' },
    '/pagesD/news/detail': { query: 'id=1' },
    '/pagesD/advertising/detail': { query: 'id=2' },
    '/pagesD/party/building': {},
    '/pagesD/salon/list': {},
    '/pagesD/salon/details': { query: 'id=1' },
    '/pagesD/meeting/detail': { query: 'id=1' },
    '/pagesD/meeting/my-detail': { query: 'id=8' },
    '/pagesD/vote/index': { query: 'id=3&name=秘书处年度服务考评' },
    '/pagesD/vote/detail': { query: 'id=1&hasRecord=false' },
    '/pagesD/demand/index': { query: 'title=供需大厅' },
    '/pagesD/demand/detail': { query: 'id=2' },
    '/pagesD/demand/form': { query: 'id=8' },
    '/pagesD/apply/hosting': {},
    '/pagesD/apply/share-resource': {},
    '/pagesD/registApply/registApply': {},
    '/pagesE/my/myActive': {},
    '/pagesE/my/myDemand': {},
    '/pagesE/my/myDemandDetail': { query: 'id=8&isMy=0' },
    '/pagesE/my/myApply': {},
  },
  myStore: {
    '/pagesA/myStore/myStore': merchant(),
    '/pagesA/myStore/applyStore': {},
    '/pagesA/myStore/applyAgreement': {},
    '/pagesA/myStore/applySuc': {},
    '/pagesA/myStore/storeSetup': merchant(),
    '/pagesA/myStore/modifyAdress': merchant('shop_id=1&userAdd=福建省-南平市-武夷山市&address=示例路8号'),
    '/pagesA/myStore/storeList': merchant('status_class=1'),
    '/pagesA/myStore/addStore': merchant('edit=true&id=1'),
    '/pagesA/myStore/coupon': merchant(),
    '/pagesA/myStore/seeCoupon': merchant('id=60'),
    '/pagesA/myStore/choosePro': merchant(),
    '/pagesA/myStore/chooseClass': merchant(),
    '/pagesA/myStore/platform_activities': merchant(),
    '/pagesA/myStore/activities_details': merchant('id=1&type=pt'),
    '/pagesA/myStore/activities_add': merchant('id=1&type=pt&platform_activities_id=1'),
    '/pagesA/myStore/activities_set': merchant('id=1&type=pt&platform_activities_id=1', {
      checkProList: [
        { id: 2, attr_id: 201, name: '红茶', attr: '单罐', price: '128.00', num: 86, act_price: 61.44, act_num: 8 },
      ],
    }),
    '/pagesA/myStore/activities_pro': merchant('id=2&type=ms'),
    '/pagesA/myStore/myCha': merchant(),
    '/pagesA/myStore/myCli': merchant(),
    '/pagesC/bond/index': merchant(),
    '/pagesC/bond/payText': { user: 'merchant2' },
    '/pagesC/bond/success': { ...merchant('str=true'), wayBack: '返回至个人中心' },
  },
  products: {
    '/pagesA/myStore/myPro': merchant(),
    '/pagesA/myStore/uploadPro': merchant(EDITED),
    '/pagesA/myStore/setAttr': fromEditor('设置属性'),
    '/pagesA/myStore/goodsDetail': fromEditor('商品详情'),
    '/pagesA/myStore/addStock': merchant(`p_id=${OWN_PRODUCTS.twoAttributes}`),
    '/pagesA/myStore/choose_shopping': merchant(),
    '/pagesA/myStore/choose_freight': merchant('shop_id=1&pro_id=901,902'),
  },
  storeOrders: {
    '/pagesA/myStore/myOrder': merchant(),
    '/pagesA/myStore/fight_manage': merchant(),
    '/pagesA/myStore/MsIndex': merchant(),
    '/pagesA/myStore/QRcode': merchant(),
    '/pagesA/myStore/QRdraw': merchant(),
    '/pagesA/myStore/freight': merchant(),
    '/pagesA/myStore/freight_rules': merchant(),
    '/pagesA/myStore/freight_sheng': merchant(),
    '/pagesA/myStore/myFinance': merchant(),
    '/pagesA/myStore/records': merchant(),
    '/pagesA/myStore/cashier': merchant(),
    '/pagesA/myStore/setMoney': merchant(),
    '/pagesA/myStore/gatheringRecord': merchant(),
    '/pagesA/myStore/order': { ...merchant(), query: (shop) => `order_id=${toShip(shop).sNo}` },
    '/pagesA/myStore/shipments': {
      ...merchant(),
      query: (shop) => `id=${toShip(shop).sNo}&orderId=${toShip(shop).id}`,
    },
    '/pagesA/myStore/returnDetail': { ...merchant(), query: (shop) => `type=audit&${pendingRequest(shop)}` },
    '/pagesA/myStore/storeRefund': { ...merchant(), query: pendingRequest },
    '/pagesA/myStore/QRsuccess': merchant('p_price=78.00&sNo=GM1'),
    '/pagesA/myStore/freight_add': merchant('type=edit&id=4'),
    '/pagesA/myStore/tixianDetail': merchant('id=3'),
  },
} satisfies Record<string, Partial<Record<Route, Screen>>>

type Listed = { [Area in keyof typeof SCREENS]: keyof (typeof SCREENS)[Area] }[keyof typeof SCREENS]
type None<Unlisted extends never> = Unlisted

/** A route that the table lacks is a compile error here. */
export type Unlisted = None<Exclude<Route, Listed>>
