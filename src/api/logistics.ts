import type { Numeric } from '.'

export interface Waybill {
  deliveryName?: string
  /** The number, and the key of the trace. */
  orderIdNo?: string
  /** The number that a cross-border order shows instead. */
  emsNo?: string
}

export interface LogisticsInfo {
  /** 2 cross-border */
  orderProType: Numeric
  logisticsList: Waybill[]
  /** The store's own couriers. */
  shipperList: { shipperName?: string; shipperPhone?: string; products?: string[] }[]
  simpleLogisticsList: { createTime?: string; deliveryName?: string; deliveryNo?: string }[]
}

export interface ShipmentParcel {
  /** 1 goods of the order; anything else is a store's replacement. */
  shop_type?: Numeric
  courier_num?: string
  pro_list?: { img?: string; num?: Numeric }[]
}

declare module '.' {
  interface Operations {
    /** `id` is the order number or an after-sale request's id; `o_source` 1 the order's parcels, 2 its after-sale's. */
    'app/order/logistics': { fields: { id: string; o_source: Numeric; type: '' }; data: { list: ShipmentParcel[] } }
    'app.logistics.order.list': { fields: { sNo: string }; data: LogisticsInfo }
    /** `action_time` is in seconds. */
    'app.logistics.order.trail': {
      fields: { orderNo: string }
      data: { path_item_list: { action_time?: Numeric; action_msg?: string }[] }
    }
    /** A list of `opTime` and `opDesc`, as JSON text. */
    'app.logistics.order.ems.trail': { fields: { orderNo: string }; data: string }
  }
}
