import type { ComponentPublicInstance } from 'vue'
import type skus from './skus.vue'

export { default } from './skus.vue'
export type { ChosenSku, HaveSkuBean, SkuConfirmation } from './choice'

export type SkuSheet = InstanceType<typeof skus>

/** The chooser that a page embeds as `<skus ref="attrModal" @confirm="_confirm" />`. */
export const skuSheetOf = (host: Pick<ComponentPublicInstance, '$refs'>, ref = 'attrModal') =>
  host.$refs[ref] as SkuSheet | undefined
