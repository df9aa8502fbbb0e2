import type { ComponentPublicInstance } from 'vue'
import type skus from '@/components/skus/skus.vue'

export type { SkuProduct } from '@/components/skus/skus.vue'
export type { ChosenSku, HaveSkuBean, SkuConfirmation } from '@/components/skus/choice'

/** The chooser that a page embeds as `<skus ref="attrModal" @confirm="_confirm" />`. */
export const skuSheetOf = (host: Pick<ComponentPublicInstance, '$refs'>, ref = 'attrModal') =>
  host.$refs[ref] as InstanceType<typeof skus> | undefined
