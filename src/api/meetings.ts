import type { Numeric } from '.'

export interface ActivityRecord {
  id: Numeric
  name?: string
  poster?: string
  startTime?: string
  endTime?: string
  endRegistTime?: string
  /** 1 in progress, 2 ended, 3 upcoming. */
  registState?: Numeric
  /** 1 registration, 2 vote, 3 evaluation. */
  type?: Numeric
  isPay?: Numeric
  price?: Numeric
  address?: string
  linkman?: string
  mobile?: string
  numLimit?: Numeric
  registedNum?: Numeric
  /** HTML */
  detail?: string
  /** In the list of all: the user has registered. */
  registed?: boolean | Numeric
  /** In the user's own list: the state of the registration. */
  isChecked?: Numeric
  collected?: boolean
}

export interface Participant {
  name: string
  mobile: string
  company: string
}

export interface ActivityRegistration {
  /** Absent or empty when the user has no registration. */
  activityPersionModel?: Partial<Participant> & {
    id?: Numeric
    /** 0 to pay, 1 in audit, 2 approved, 3 awaiting refund, 4 cancelled, -1 refused. */
    isChecked?: Numeric
    failReason?: string
    orderRealNo?: string
    price?: Numeric
  }
  enclosureList?: { id: Numeric; url?: string }[]
}

export interface QuestionnaireProject {
  id: Numeric
  projectName?: string
  canRecord?: boolean
  hasRecord?: boolean
}

export interface QuestionnaireItem {
  id: Numeric
  itemName?: string
  /** Separated by "," or "，". */
  options?: string
  result?: string | null
}

export interface EvaluationMaterial {
  title?: string
  /** HTML */
  info?: string
  projectName?: string
}

interface Activities<Filter = unknown> {
  fields: Filter & { pageNum: number; pageSize: 10 }
  data: { list: ActivityRecord[]; totalCount: Numeric }
}

interface Everything {
  pageNo: 1
  pageSize: 999
}

declare module '.' {
  interface Operations {
    'app.regist.activity.getActivityPage': Activities
    'app.regist.activity.myActivityPage': Activities<{ isEnd: number }>
    'app.regist.activity.activityDetail': { fields: { activityId: Numeric }; data: ActivityRecord }
    'app.regist.activity.myActivityRegist': { fields: { activityId: Numeric }; data: ActivityRegistration }
    'app.regist.activity.registActivity': {
      fields: Participant & { activityId: Numeric; enclosures: string }
      data: { id: Numeric }
    }
    'app.regist.activity.preparePay': { fields: { registId: Numeric }; data: { orderRealNo: string; total: Numeric } }
    'app.regist.activity.cancleRegist': { fields: { registId: Numeric }; data: undefined }

    'app.regist.activityproject.list': {
      fields: Everything & { activityId: Numeric }
      data: { list: QuestionnaireProject[] }
    }
    'app.regist.activityitem.list': { fields: Everything & { projectId: Numeric }; data: { list: QuestionnaireItem[] } }
    /** `resultVoList`: the JSON text of the items, their options as lists. */
    'app.regist.activityrecord.add': { fields: { projectId: Numeric; resultVoList: string }; data: undefined }
    'regist.activityproject.getdetails': { fields: { id: Numeric }; data: EvaluationMaterial }
  }
}
