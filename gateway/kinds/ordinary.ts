/*
 * Registers GM and VI alike, both with the plain basket.
 */
import { defineOrderKind } from '../rules/orderKinds'
import { plainBasket } from '../rules/purchase'

defineOrderKind({ type: 'GM', basket: plainBasket, coupons: 'pickers' })
defineOrderKind({ type: 'VI', basket: plainBasket, coupons: 'pickers' })
