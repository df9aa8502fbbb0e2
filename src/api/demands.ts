import type { NoFields, Numeric } from '.'

export type DemandStatus = '待审核' | '已下架' | '对接中' | '已拒绝' | '已结束'

/** What a demand is published with. `citiy` is the server's spelling. */
export interface DemandFields {
  title?: string
  type?: Numeric
  province?: string
  citiy?: string
  county?: string
  startTime?: string
  endTime?: string
  info?: string
  attachment?: string
  companyName?: string
  /** Industries: sent as typed, answered as the JSON text of a list. */
  business?: string
  linkName?: string
  linkPhone?: string
}

export interface DemandRecord extends DemandFields {
  id: Numeric
  image?: string
  /** The web form through which it is docked. */
  sdformId?: string
  userId?: Numeric
  createDate?: string
  statusName?: DemandStatus
  /** The publisher keeps it on the board. */
  show?: boolean
}

export interface DemandType {
  id: Numeric
  name?: string
}

export interface ApplicationCategory {
  text?: string
  value?: Numeric
}

export interface ApplicationRow {
  id: Numeric
  /** 0 awaiting review, 1 approved; refused is 2 for a salon and -1 otherwise. */
  status?: Numeric
  create_date?: string
  creat_time?: string
  link_name?: string
  link_phone?: string
  /** Of a salon application: the salon, the applicant's company and the reason of a refusal. */
  name?: string
  company?: string
  content?: string
  /** Of every other. */
  company_name?: string
  info?: string
}

interface Paging {
  pageNo: number
  pageSize: number
}

interface ById<T = undefined> {
  fields: { id: Numeric }
  data: T
}

/** A page, or with `id` one demand. */
interface Demands<Filter = unknown> {
  fields: Partial<Paging & { id: Numeric } & Filter>
  data: { list: DemandRecord[] }
}

declare module '.' {
  interface Operations {
    'admin.demand.type.page': { fields: NoFields; data: { list: DemandType[] } }
    'app.user.demand.showList': Demands<{ type: Numeric; title: string }>
    'app.user.demand.list': Demands
    'app.user.demand.connectedList': Demands
    /** 1: the user's own demand. */
    'app.user.demand.whetherUserRequirements': ById<Numeric>
    'app.user.demand.publish': { fields: DemandFields & { imageUrl?: string }; data: undefined }
    'app.user.demand.update': { fields: DemandFields & { imageUrl: string; id: Numeric }; data: undefined }
    'app.user.demand.toShow': { fields: { isShow: boolean; id: Numeric }; data: undefined }
    'app.user.demand.delete': ById

    'app.user.member.apply': {
      fields: { companyName: string; linkName: string; linkPhone: string; info: string }
      data: undefined
    }
    'apply.for.regist.save': { fields: { company: string; name: string; mobile: string }; data: undefined }
    'saas.dic.getDictionaryInfo': { fields: { key: '小程序申请分类' }; data: { list: ApplicationCategory[] } }
    'app.user.all.list': { fields: Paging & { code: Numeric }; data: { data: ApplicationRow[]; total: Numeric } }
    'app.user.member.delete': ById
  }
}
