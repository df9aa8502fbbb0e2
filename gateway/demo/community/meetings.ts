/*
 * Builds the demo's meetings, the registrations for them and the questionnaires of one evaluation
 * meeting. Meetings are written once as drafts without dates, and `createMeetings` dates them by
 * their state on each call. Registrations and questionnaires refer to meetings by id, so the order
 * and ids of the drafts matter to both.
 */
import { REGISTRATION, type Meeting, type Questionnaire, type Registration } from '../../records/community/meetings'
import { figure, paragraphs, pic, yuan } from '../../records/values'
import type { InDays } from './index'

/** The activities that show a case. */
export const MEETINGS = { paid: 1, free: 2, evaluation: 3, vote: 4, upcoming: 5, full: 6, upcomingEvaluation: 7 }

/**
 * Days from today to the first day, by meeting state. With the 16 days that `createMeetings` adds,
 * state 1 runs from day -2 to 14, state 2 from -40 to -24 and state 3 from 12 to 28.
 */
const FIRST_DAY = { 1: -2, 2: -40, 3: 12 }

type Draft = Omit<Meeting, 'startsAt' | 'endsAt'>

/**
 * `rest` is spread last, so it overrides any default. The default guest count varies with the id
 * but stays between 12 and 46, under the default 60 seats: id 1 gives 12 + 17 = 29.
 */
function meeting(id: number, name: string, poster: string, rest: Partial<Draft> = {}): Draft {
  return {
    id,
    name,
    poster: pic(poster),
    type: 1,
    state: 1,
    fee: 0,
    address: '杭州市西湖区示例路1号 同禾大厦8层',
    seats: 60,
    guests: 12 + ((id * 17) % 35),
    description:
      paragraphs(`欢迎各会员企业参加“${name}”。名额有限，按报名先后审核。`) +
      figure(pic('news-tea')) +
      paragraphs('请提前十五分钟到场签到；如有变动，秘书处会电话通知。'),
    ...rest,
  }
}

/**
 * The ids run from 1 to 29 without a gap: 14 to 24 are the ended visits, numbered down from 第11期
 * to 第1期, and 25 to 29 are the classes. `MEETINGS` and `createRegistrations` rely on these places.
 */
const DRAFTS = [
  meeting(1, '开窑日：会员企业制瓷体验', 'news-kiln', { fee: yuan(128), address: '景德镇市珠山区示例路32号 云桥窑口' }),
  meeting(2, '会员供需对接会', 'news-meet', { seats: 120 }),
  meeting(3, '秘书处年度服务考评', 'news-city', { type: 3, seats: 0 }),
  meeting(4, '年度会员好物评选', 'news-orchard', { type: 2, seats: 200 }),
  meeting(5, '春茶开采：武夷山茶园行', 'news-tea', { state: 3, fee: yuan(260) }),
  meeting(6, '财税新规小班课', 'news-city', { seats: 20, guests: 20 }),
  meeting(7, '理事会述职考评', 'news-meet', { type: 3, state: 3, guests: 0 }),
  meeting(8, '走进棉里纺织新车间', 'news-factory', { fee: yuan(39.9) }),
  meeting(9, '新会员见面茶会', 'news-tea'),
  meeting(10, '品牌出海分享会', 'news-city'),
  meeting(11, '南坡果园采摘日', 'news-orchard', { fee: yuan(88) }),
  meeting(12, '青年企业家圆桌', 'news-meet'),
  meeting(13, '手作茶器工作坊', 'news-kiln', { fee: yuan(168) }),
  ...Array.from({ length: 11 }, (_, at) =>
    meeting(14 + at, `第${11 - at}期会员企业走访`, at % 2 ? 'news-kiln' : 'news-factory', { state: 2 }),
  ),
  ...['直播带货', '劳动用工', '商标保护', '供应链金融', '包装设计'].map((topic, at) =>
    meeting(25 + at, `会员课堂：${topic}`, at % 2 ? 'news-meet' : 'news-city'),
  ),
]

export const createMeetings = (inDays: InDays): Meeting[] =>
  DRAFTS.map((draft) => ({
    ...draft,
    startsAt: inDays(FIRST_DAY[draft.state], '09:00:00'),
    endsAt: inDays(FIRST_DAY[draft.state] + 16, '17:00:00'),
  }))

/** `demo` has one in each state, took part in everything that has ended, and attends every class. */
export function createRegistrations(): Registration[] {
  // Six states and sixteen approvals make 22 registrations, for meetings 8 to 29. The six fall on
  // meetings 8 to 13, and the approvals cover the eleven ended visits and five classes, so a new
  // draft means a new count here.
  const { toPay, inAudit, approved, toRefund, refused, cancelled } = REGISTRATION
  const states = [toPay, inAudit, approved, toRefund, refused, cancelled, ...Array.from({ length: 16 }, () => approved)]
  return states.map((state, at) => ({
    id: at + 1,
    meetingId: 8 + at,
    userId: 1,
    name: '林知行',
    mobile: '13800138000',
    company: '知行文化',
    pictures: at % 2 ? [] : [pic('business-card'), pic('notebook')],
    state,
    reason: state === refused ? '本场仅限四十岁以下的企业负责人' : undefined,
  }))
}

/**
 * Question ids derive from the questionnaire's id, so they differ between questionnaires: number 2
 * has questions 21, 22 and 23.
 */
const questionnaire = (id: number, name: string, rest: Partial<Questionnaire> = {}): Questionnaire => ({
  id,
  meetingId: MEETINGS.evaluation,
  name,
  open: true,
  material: paragraphs(`${name}全年受理会员事项四百余件，平均一个工作日办结。`) + figure(pic('news-meet')),
  questions: [
    { id: id * 10 + 1, text: '您对响应速度是否满意？', options: '非常满意，满意,不满意' },
    { id: id * 10 + 2, text: '您提出的问题是否得到解决？', options: '全部解决,部分解决,没有解决' },
    { id: id * 10 + 3, text: '您是否愿意向其他企业推荐？', options: '愿意，不愿意' },
  ],
  answers: {},
  ...rest,
})

/**
 * The answers of the second one are listed in the order of its questions.
 */
export const createQuestionnaires = (): Questionnaire[] => [
  questionnaire(1, '会员服务部'),
  questionnaire(2, '商城运营部', { answers: { 1: ['满意', '全部解决', '愿意'] } }),
  questionnaire(3, '活动策划部', { open: false }),
]
