import type { FieldRule, FieldType } from 'vant'
import { isMobileNumber } from '@/common/validators'

export interface FormField<Name extends string = string> {
  name: Name
  label: string
  placeholder?: string
  /** "choice": read-only, and a tap opens its picker. */
  type?: FieldType | 'choice'
  rules?: FieldRule[]
}

export const required = (message: string): FieldRule => ({ validator: (text: string) => !!text.trim(), message })

export const MOBILE_NUMBER: FieldRule = { validator: isMobileNumber, message: '手机号码不正确' }

/** A field whose placeholder is also what it says when it is left empty. */
export const asked = <Name extends string>(name: Name, label: string, prompt: string): FormField<Name> => ({
  name,
  label,
  placeholder: prompt,
  rules: [required(prompt)],
})

export const blank = <Name extends string>(fields: FormField<Name>[]) =>
  Object.fromEntries(fields.map(({ name }) => [name, ''])) as Record<Name, string>
