/*
 * Builds the one record that describes the demo mall: its identity, contact details, payment
 * switches and money limits.
 */
import type { Mall } from '../records/mall'
import { figure, paragraphs, pic, yuan } from '../records/values'

/**
 * Each call returns a fresh object, so a change made to one shop's mall cannot show up in
 * another's. seedMerchants reads storeDeposit from here for the first store's deposit.
 */
export const createMall = (): Mall => ({
  id: 1,
  appId: 'wx-demo-mall',
  name: '同禾商会',
  company: '同禾商会服务有限公司',
  logo: pic('mall-logo'),
  poster: pic('mall-poster'),
  slogan: '会员好物，产地直供',
  skin: 'skinForRed',
  grey: 0,
  address: { province: '浙江省', city: '杭州市', district: '西湖区', street: '示例路1号同禾大厦8层' },
  phone: '0571-00000000',
  email: 'hello@tonghe.example',
  services: ['企业团购', '供需对接', '会员服务'],
  about:
    paragraphs('同禾商会由一群做茶、种粮、制器的企业发起，取“同心同田，禾下共济”之意。') +
    figure(pic('news-meet')) +
    paragraphs('商城里的每件商品都来自会员企业，由生产者直接发货。我们也为会员提供供需对接、企业团购与开店辅导。'),
  aboutPicture: pic('news-city'),
  hotSearches: ['保温杯', '红茶', '礼盒', '咖啡', '大米', '耳机'],
  payment: { app_wechat: 1, alipay: 1, wallet_pay: 1, baidu_pay: 0, mini_icbc: 0 },
  orderFailure: 30,
  crossBorderLimit: yuan(5000),
  storeDeposit: yuan(1000),
})
