/*
 * Types the commission centre: a distributor's summary and level application, withdrawals,
 * commissions, promotion orders, downline, ranking and distribution goods. The row types are tied
 * to operation names by merging into `Operations`, from which `Fields` and `Data` pick them. Some
 * lists come wrapped in `Paged`, others directly as `list` or `pro`, so the way to the rows has to
 * be taken from the operation's entry.
 */
import type { NoFields, Numeric } from '.'
import type { DistributionGoods } from './home'
import type { BankCard } from './wallet'

export interface DistributorSummary {
  is_distribution: Numeric
  /** Above 0 while a withdrawal is under review. */
  tixian_id: Numeric
  user_id: string
  user_name: string
  headimgurl: string
  levelname: string
  mobile: string
  /** Not settled yet. */
  comm1: Numeric
  /** Earned in all. */
  comm2: Numeric
  /** Can be withdrawn now. */
  comm3: Numeric
  /** Asked for, and not paid yet. */
  toBeMyMoney: Numeric
  /** Withdrawn. */
  myMoney: Numeric
  orderNum: Numeric
  peopleNum: Numeric
  /** The withdrawal rules, as HTML. */
  content: string
}

/**
 * Amounts are `Numeric` and may arrive as texts, so convert them before comparing: as texts, "90"
 * ranks above "100". A `cash_charge` of 0.05 makes the fee on 200 come to 10.
 */
export interface CommissionWithdrawalInfo {
  money: Numeric
  min_amount: Numeric
  /** Of one day. */
  max_amount: Numeric
  /** The fee, as a fraction. */
  cash_charge: Numeric
  mobile: string
  bank_information: BankCard[]
}

/**
 * Serves both the list and the lookup by id: `cash_detail` wraps its answer in `Paged` too, so a
 * single record is also read from `page.list`.
 */
export interface CommissionWithdrawal {
  /** 0 under review, 1 paid, 2 refused */
  status?: Numeric
  money?: Numeric
  s_charge?: Numeric
  /** In UTC. */
  add_date?: string
  refuse?: string
}

export interface CommissionRecord {
  money?: Numeric
  /** 0: not paid out yet. */
  status?: Numeric
  from_user?: string
  z_price?: Numeric
  sNo?: string
  add_date?: string
}

export interface PromotionPeriodStats {
  startTime: string
  endTime: string
  /** Still to be settled. */
  estimateAmt: Numeric
  /** Settled. */
  estimateAmt2: Numeric
  peopleNum: Numeric
  orderNum: Numeric
}

/**
 * `status` may be a text, so `status === 0` misses "0", and a truthiness test takes "0" for
 * settled.
 */
export interface PromotionOrder {
  user_name?: string
  sNo?: string
  add_time?: string
  z_price?: Numeric
  totalMoney?: Numeric
  /** "0" to be settled, "1" settled */
  status?: Numeric
}

export interface DistributorGrade {
  id: Numeric
  gradeName?: string
  persionNum?: Numeric
}

export interface DownlineCustomer {
  user_name?: string
  /** In UTC. */
  add_date?: string
  orderMoney?: Numeric
  orderSize?: Numeric
  giveMoney?: Numeric
}

/** Direct, indirect, same level, level difference. */
export type CommissionKind = 'zj' | 'jj' | 'pj' | 'cj'

export interface PromotionOrderLine {
  status?: Numeric
  img?: string
  p_name?: string
  p_price?: Numeric
  num?: Numeric
  sNo?: string
  z_price?: Numeric
}

/**
 * A kind can be absent from `distributionRecords`, so a sum has to count it as 0: with `zj` "5"
 * and `pj` "2" alone, the total is 7, once the texts are converted.
 */
export interface PromotionOrderDetail {
  allTotalMoney: Numeric
  orderDetail: PromotionOrderLine[]
  distributionRecords: Partial<Record<CommissionKind, Numeric>>
}

export interface TeamMember {
  user_id?: string
  user_name?: string
  headimgurl?: string
  levelname?: string
  soncount?: Numeric
}

export interface RankingEntry {
  user_name?: string
  headimgurl?: string
  commission?: Numeric
}

export interface CommissionRanking {
  /** The viewer's own place. */
  orderNo: Numeric
  commission: Numeric
  ranking: RankingEntry[]
}

export interface LevelPackageGoods extends DistributionGoods {
  levelname?: string
}

export interface DistributorLevel {
  id: Numeric
  levelname?: string
}

interface Paging {
  pageNo: number
  pageSize: number
}

/**
 * The rows sit at `data.page.list`. `Sparse` makes only the top level of an answer optional, so
 * `page` may be missing through it, while `list` needs its own question mark; read either gap as
 * no rows.
 */
type Paged<Row> = { page: { list?: Row[] } }

declare module '.' {
  interface Operations {
    /** 404: not signed in. */
    'app/commcenter/index': { fields: NoFields; data: DistributorSummary }
    /** `type` 3 is the agreement, 4 the notes. */
    'app.commcenter.getAgreementIndexFX': { fields: NoFields; data: { type?: Numeric; content?: string }[] }
    'plugin.distribution.applyBuilderLevel': { fields: { name: string; mobile: string; userId: string }; data: unknown }

    'app/commcenter/into_withdrawals': { fields: NoFields; data: CommissionWithdrawalInfo }
    'app/commcenter/withdrawals': {
      /**
       * `amoney` is typed as text, unlike the `Numeric` limits that `into_withdrawals` answers
       * with, so a computed amount must be turned into a string first.
       */
      fields: { amoney: string; mobile: string; code: string }
      data: { withdraw_id: Numeric }
    }
    'app/commcenter/cash_detail': { fields: { id: string }; data: Paged<CommissionWithdrawal> }
    'app/commcenter/cash_list': { fields: Paging & { status: '' }; data: Paged<CommissionWithdrawal> }
    /** 103: no (more) records. */
    'app/commcenter/comm_list': { fields: { page: number }; data: { list: CommissionRecord[]; total: Numeric } }

    /** `type`: 1 today, 2 this week, 3 this month; the ranking also has 4, this year. */
    'app/commcenter/orderAndPersion': { fields: { type: number }; data: PromotionPeriodStats }
    'app/commcenter/getRanking': { fields: { type: number }; data: CommissionRanking }
    'app/commcenter/promote_order': { fields: Paging; data: Paged<PromotionOrder> }
    'app/commcenter/promote_orderDetail': { fields: { orderNo: string }; data: PromotionOrderDetail }
    'plugin.distribution.getGradeList': { fields: NoFields; data: { list: DistributorGrade[] } }
    'app/commcenter/mygroupNew': { fields: Paging & { gradeId: Numeric }; data: Paged<DownlineCustomer> }
    /** A page of the own downline, or all of one member's. */
    'app/commcenter/mygroup': {
      /**
       * The fields are all optional because two kinds of call share this entry, so the compiler
       * also accepts a mix or an empty request; the caller has to keep to one kind.
       */
      fields: { page?: number; pageSize?: number; uid?: string }
      data: { list: TeamMember[] }
    }

    'app/getcode/index': {
      fields: { m: 'product_share'; scene: 'productId'; path: string; type: 4; proType: 'distribution' }
      data: { url: string }
    }
    'app/getcode/getCodeParameter': { fields: { key: string }; data: { parameter: string } }

    'app/commproduct/listdetail': {
      fields: {
        cid: ''
        pro: ''
        product_title: ''
        distributor_id: ''
        sort_key: 'volume'
        /** 1 descending, 2 ascending */
        queue: 2
        start: number
        shop_id?: string
      }
      data: { pro: DistributionGoods[] }
    }
    'app/commproduct/getstart': {
      /**
       * Ascending by volume, as in `listdetail`, but under other names: `sort_criteria` for
       * `sort_key`, 'asc' for `queue` 2, and `page` where that one takes `start`.
       */
      fields: {
        cid?: string
        pro: ''
        product_title: string
        sort_criteria: 'volume'
        sort: 'asc'
        query_criteria: string
        distributor_id: Numeric
        page: number
        shop_id?: string
      }
      data: { pro: LevelPackageGoods[]; level: DistributorLevel[] }
    }
  }
}
