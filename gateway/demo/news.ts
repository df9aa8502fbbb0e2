/*
 * Produces the news channels and articles of the demo. Seven articles are written out in full, and
 * the bulletins are generated from a list of summaries and numbered on from them. An article's id
 * drives its date and whether it is recommended, so ids have to rise from newest to oldest.
 */
import type { NewsArticle, NewsChannel } from '../records/news'
import { figure, paragraphs, pic } from '../records/values'

/**
 * A parentId of 0 marks a top-level channel; channels 11 to 13 sit under channel 1. Articles refer
 * to these ids, so renumbering a channel means changing its articles too.
 */
export const createNewsChannels = (): NewsChannel[] => [
  { id: 1, parentId: 0, name: '商会动态', banners: ['news-tea', 'news-city', 'news-orchard'].map(pic) },
  { id: 2, parentId: 0, name: '会员故事', banners: [pic('news-kiln')] },
  { id: 3, parentId: 0, name: '通知公告', banners: [] },
  { id: 11, parentId: 1, name: '商会要闻', banners: [] },
  { id: 12, parentId: 1, name: '企业走访', banners: [] },
  { id: 13, parentId: 1, name: '行业观察', banners: [] },
]

function article(
  id: number,
  channelId: number,
  title: string,
  views: number,
  names: string[],
  lead: string,
  text: string,
): NewsArticle {
  const pictures = names.map(pic)
  // The lead serves twice, as the summary and as the opening of the content, followed by the
  // pictures and the text. Dates step back two days per id: id 1 gives 28 September 2024, and id
  // 15 gives day 0 of September, which Date.UTC rolls back to 31 August.
  return {
    id,
    channelId,
    title,
    pictures,
    summary: lead,
    content: paragraphs(lead) + pictures.map(figure).join('') + paragraphs(text),
    views,
    recommended: id <= 3,
    publishedAt: `${new Date(Date.UTC(2024, 8, 30 - id * 2)).toISOString().slice(0, 10)} 09:30:00`,
  }
}

/**
 * Newest first, like the articles. The first of the 11 becomes issue 11 with id 8, and the last
 * becomes issue 1 with id 18. Views fall by 23 per entry from 420, so a twentieth entry would go
 * below zero.
 */
const BULLETINS = [
  '棉里纺织新车间投产，会员企业的工装订单可在七天内交货。',
  '五家科技企业入会，商会成立智能办公沙龙。',
  '南坡果园开放企业认养，首批六十棵脐橙树已被订完。',
  '云桥器物为年度大会烧制纪念杯，样品在秘书处展出。',
  '供需委员会走访十二家工厂，整理出第一份产能名录。',
  '同禾大厦8层茶室启用，会员可预约接待客户。',
  '中秋福利集采结束，九家会员企业共发出四千份礼盒。',
  '器物与设计沙龙首次聚会，二十位手艺人与设计师到场。',
  '秘书处推出开店辅导，每周三下午面向会员开放。',
  '法务顾问开始坐班，为会员提供合同审查。',
  '会员商城上线，首批八家企业开门迎客。',
]

/** Newest first. */
// prettier-ignore
export const createNews = (): NewsArticle[] => [
  article(1, 11, '秋季供需对接会：三十六家会员企业签约', 1286, ['news-meet', 'news-city', 'news-factory'],
    '秋季供需对接会在同禾大厦举行，三十六家会员企业当场签下合作意向。',
    '办公集采与员工福利最受关注。会上没有谈成的需求，已整理到“供需对接”栏目，会员可随时查看。'),
  article(2, 2, '武夷山茶企探访：一片叶子如何走进写字楼', 864, ['news-tea'],
    '清晨五点，青岚茶业的采茶工已经上山。萎凋、揉捻、发酵、烘焙，一批红茶要忙上两天两夜。',
    '“从前等茶商上门，现在直接寄到客户的茶水间。”沈青岚说，如今四成订单来自商会的会员企业。'),
  article(3, 12, '走进棉里纺织：二十位会员参观新车间', 532, ['news-factory'],
    '本月的企业走访来到南通。从纺纱到成衣，会员们看完了一件T恤的十一道工序。',
    '新车间投产后，五十件起订的工装可以在七天内交货。'),
  article(4, 2, '云桥器物：守着一口窑，做日日可用的杯子', 718, ['news-kiln'],
    '云桥器物的窑一周只开一次。开窑那天，全厂的人都会来看。',
    '他们不做摆在柜子里的瓷器：每个新杯型，都先在自家食堂用满三个月。'),
  article(5, 3, '关于会员企业入驻商城的说明', 2045, ['news-city'],
    '会员企业可在首页“商户入驻”提交申请，工作日当天完成审核。',
    '请准备营业执照、经营者身份信息与店铺标志。秘书处每周三提供开店辅导。'),
  article(6, 2, '南坡果园的脐橙熟了', 603, ['news-orchard'],
    '霜降一过，南坡的三百亩脐橙陆续转黄。',
    '果园坚持树上熟透再摘，当天装箱发出。企业订购可以按名单分别寄送。'),
  article(7, 3, '年度会员大会开始报名', 977, ['news-meet'],
    '年度会员大会将在同禾大厦举行，议程包括年度报告、理事增补与新会员介绍。',
    '每家企业可派两位代表参加，会场设有会员产品展台。'),
  ...BULLETINS.map((summary, at) =>
    article(8 + at, 11, `商会简报第${BULLETINS.length - at}期`, 420 - at * 23,
      [['news-factory', 'news-city', 'news-orchard', 'news-kiln'][at % 4] ?? 'news-meet'], summary,
      '秘书处欢迎各会员企业投稿，分享经营中的好做法。')),
]
