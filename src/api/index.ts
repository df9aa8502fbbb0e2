/**
 * Every operation of the server, by name: `module/action/name` for a legacy one, a dotted name for a gateway one.
 * Each area adds its own in a file beside this one, with
 * - `fields`: what the app sends,
 * - `data`: what a success carries,
 * - `beside`: what an answer carries beside `data`, or in place of the whole envelope,
 * - `nameIn`: 'm' where a legacy name travels in `m` rather than in `app`, 'both' where it travels in both,
 * - `refusal`: what another code carries, in the rare case that it carries anything.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- declaration merging
export interface Operations {}

export type Operation = keyof Operations
export type Fields<K extends Operation> = Operations[K]['fields']
export type Data<K extends Operation> = Operations[K]['data']

export type NoFields = Record<never, never>

/** The server sends ids, counts and amounts as numbers in one answer and as texts in the next. */
export type Numeric = number | string

export interface ApiEnvelope<T = unknown> {
  /** Always a number here, also when the server wrote "200". Absent when the body was no envelope. */
  code?: number
  message?: string
  msg?: string
  data?: Sparse<T> | null
  /** Written by the request client: the refusal asks for a sign-in. */
  signedOut?: true
}

/** No member of an answer can be relied on to be there. */
export type Sparse<T> = T extends readonly unknown[] ? T : T extends object ? Partial<T> : T

export type Beside<K extends Operation> = Operations[K] extends { beside: infer Members } ? Partial<Members> : unknown

export type Answer<K extends Operation> = ApiEnvelope<Data<K>> & Beside<K>

/** What an upload carries when it is one of several: their number, and its own position from 0. */
export interface SeriesFields {
  upload_z_num?: number
  upload_num?: number
}
