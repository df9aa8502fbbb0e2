/*
 * Describes the form for publishing a demand as data: two lists of fields, content and contact,
 * with labels, placeholders and validation rules. The names are tied to the keys of `DemandForm`,
 * so a misspelt field fails to compile.
 */
import { PHONE_LENGTH } from '@/common/validators'
import type { DemandForm } from '@/static/js/community/demands'
import { asked, required, type FormField } from '@/static/js/community/fields'

type Field = FormField<keyof DemandForm>

/** Offered until the server's types are there. */
export const DEFAULT_TYPES = [
  { id: 0, name: '采购需求' },
  { id: 1, name: '招标需求' },
]

/**
 * Where `asked` is spread, `type` has to come after it, so that it wins over a value from there.
 */
export const CONTENT: Field[] = [
  { name: 'title', label: '标题', placeholder: '请输入标题', rules: [required('请输入需求名称')] },
  { name: 'type', label: '类型', placeholder: '请选择类型', type: 'choice', rules: [required('请输入选择类型')] },
  { ...asked('address', '区域', '请选择区域'), type: 'choice' },
  { ...asked('startTime', '开始时间', '请选择开始时间'), type: 'choice' },
  { ...asked('endTime', '结束时间', '请选择结束时间'), type: 'choice' },
  {
    name: 'info',
    label: '内容',
    placeholder: '请输入要发布的内容',
    type: 'textarea',
    rules: [required('请输入要发布的需求内容')],
  },
]

/**
 * For the phone number, `rules` replaces whatever `asked` supplies. The length test also turns
 * down an empty text, so no separate `required` is needed.
 */
export const CONTACT: Field[] = [
  asked('companyName', '商户名称', '请输入商户名称'),
  asked('business', '所属行业', '请输入所属行业'),
  asked('linkName', '联系人', '请输入联系人'),
  {
    ...asked('linkPhone', '联系电话', '请输入联系电话'),
    type: 'digit',
    rules: [{ validator: (text: string) => text.length === PHONE_LENGTH, message: '请输入联系电话' }],
  },
]
