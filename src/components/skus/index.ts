export { default } from './skus.vue'
export type { ChosenSku, HaveSkuBean, SkuConfirmation } from './choice'
