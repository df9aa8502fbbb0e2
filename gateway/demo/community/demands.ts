import type { DemandStatus } from '@/api/demands'
import type { Application, Demand, DemandType } from '../../records/community/demands'
import { pic } from '../../records/values'
import type { InDays } from './index'

export const createDemandTypes = (): DemandType[] =>
  ['采购需求', '招标需求', '供应信息', '合作招商'].map((name, id) => ({ id, name }))

type Publisher = Pick<Demand, 'userId' | 'company' | 'contact' | 'phone' | 'region' | 'industries'>

// prettier-ignore
const PUBLISHERS = {
  demo: { userId: 1, company: '知行文化', contact: '林知行', phone: '13800138000', region: ['浙江省', '杭州市', '西湖区'], industries: ['文化传媒', '会展服务'] },
  tea: { userId: 3, company: '青岚茶业', contact: '沈青岚', phone: '13800138002', region: ['福建省', '南平市', '武夷山市'], industries: ['茶叶', '礼品'] },
  wood: { userId: 5, company: '朴木家居', contact: '周远舟', phone: '13800138004', region: ['江苏省', '南通市', '通州区'], industries: ['家具制造'] },
} satisfies Record<string, Publisher>

const DEMANDS: [keyof typeof PUBLISHERS, type: number, title: string, DemandStatus?, Partial<Demand>?][] = [
  ['demo', 0, '采购年会伴手礼 600 套，需定制标识', '对接中', { cover: pic('activity-gifts') }],
  ['tea', 2, '供应武夷岩茶、正山小种，支持企业礼盒与小批量贴牌', '对接中', { cover: pic('news-tea'), dockedBy: [1] }],
  ['wood', 1, '新厂区办公家具整单招标', '对接中', { cover: pic('news-factory') }],
  ['tea', 3, '寻找华东地区冷链仓配伙伴'],
  ['wood', 0, '采购瓦楞礼盒 2 万只'],
  ['wood', 2, '供应实木会议桌，可上门量尺'],
  ['tea', 3, '招募写字楼茶饮合作点'],
  ['demo', 0, '采购会议用矿泉水与茶歇', '待审核'],
  ['demo', 1, '年度画册设计印刷招标', '已下架'],
  ['demo', 3, '寻找短视频拍摄合作方', '已拒绝'],
  ['demo', 0, '采购中秋员工福利 300 份', '已结束'],
  ['demo', 2, '供应展位搭建与物料制作', '对接中', { shown: false }],
  ['demo', 0, '采购工作服 120 套', '已结束'],
  ['demo', 1, '办公室绿植租摆招标', '已结束'],
  ['demo', 2, '供应活动摄影与直播服务', '已结束'],
  ['demo', 0, '采购定制笔记本 500 本', '已结束'],
]

export function createDemands(inDays: InDays): Demand[] {
  const full = DEMANDS.map(([publisher, typeId, title, status = '对接中', rest], at): Demand => ({
    ...PUBLISHERS[publisher],
    id: at + 1,
    title,
    typeId,
    status,
    info: `${title}。\n希望与会员企业长期合作，请在对接表单中写明报价与交期。`,
    period: [inDays(-at, '09:00:00'), inDays(status === '已结束' ? -1 : 30 - at, '18:00:00')],
    shown: true,
    dockedBy: [],
    createdAt: inDays(-1 - at, `${10 + (at % 8)}:35:42`),
    ...rest,
  }))
  const { region, industries, ...publisher } = PUBLISHERS.demo
  const info = '想找一家能做刺绣标识的工装厂'
  const brief = { ...publisher, id: full.length + 1, title: info, info, shown: true, dockedBy: [] }
  // Ended, so that they fill a second page of `demo`'s dockings and leave the board alone.
  const docked = Array.from({ length: 10 }, (_, at): Demand => ({
    ...PUBLISHERS.wood,
    id: brief.id + 1 + at,
    title: `第${10 - at}批包装辅料采购`,
    typeId: 0,
    status: '已结束',
    info: '纸箱、护角与缠绕膜，按批次比价。',
    shown: false,
    dockedBy: [publisher.userId],
    createdAt: inDays(-30 * (at + 1), '09:30:00'),
  }))
  return structuredClone([...full, { ...brief, status: '待审核', createdAt: inDays(-20, '15:08:15') }, ...docked])
}

export function createApplications(inDays: InDays): Application[] {
  const { userId, company, contact, phone } = PUBLISHERS.demo
  const states = ['pending', 'approved', 'refused'] as const
  const motives = [
    '希望加入商会，参与供需对接。',
    '主营会展与文化传媒，想结识更多本地企业。',
    '由青岚茶业推荐，营业执照已交秘书处。',
    '计划在会员商城开店，申请成为理事单位。',
  ]
  // Enough for each kind to fill a second page.
  const kinds = (['regist', 'salon', 'member'] as const).flatMap((kind) => [kind, kind, kind, kind])
  return kinds.flatMap((kind, group) =>
    states.map((state, at) => ({
      id: group * states.length + at + 1,
      userId,
      kind,
      state,
      company,
      contact,
      phone,
      info: kind === 'member' ? (motives[(group + at) % motives.length] ?? '') : '',
      salonId: at + 1,
      reason: state === 'refused' ? '主营业务与沙龙方向不符' : '',
      createdAt: inDays(-3 - group * 30 - at * 9, '14:20:00'),
    })),
  )
}
