import type { StoreSettings } from '@/api/myStore'
import { PHONE_LENGTH } from '@/common/validators'
import { is } from '@/common/values'
import { language } from '@/language'

const { Tips } = language.storeSetup

export const maskedId = ({ ID_number }: StoreSettings) =>
  String(ID_number ?? '').replace(/^(\d{8})\d{6}(?=\d)/, '$1******')

export const maskedPhone = ({ tel }: StoreSettings) => String(tel ?? '').replace(/^(\d{3})\d{4}(?=\d)/, '$1****')

/** Unless the server says that there is none. */
export const hasMoney = ({ cashable_money }: StoreSettings) => !is(cashable_money, 0)

export const closeDownWarning = (settings: StoreSettings) =>
  !hasMoney(settings) ? `${Tips[5]}\n${Tips[6]}，\n${Tips[7]}？` : `${Tips[12]}, ${Tips[13]}, ${Tips[14]}？`

export type EditableSetting = 'shop_information' | 'shop_range' | 'tel' | 'name'

export const EDITORS: Record<
  EditableSetting,
  { title: string; /** Only the two long texts have one. */ placeholder?: string }
> = {
  shop_information: { title: Tips[0], placeholder: Tips[1] },
  shop_range: { title: Tips[2], placeholder: Tips[3] },
  tel: { title: Tips[4] },
  name: { title: Tips[15] },
}

export function settingProblem(setting: EditableSetting, typed: string) {
  if (setting === 'tel') return typed.length === PHONE_LENGTH ? undefined : Tips[11]
  if (!typed) return setting === 'name' ? '请输入店铺名称' : Tips[10]
}
