/** 1 sign-in, 2 registration, 3 phone, 4 login password, 5 payment password, 6 withdrawal. Recovery names none. */
export type SmsPurpose = 1 | 2 | 3 | 4 | 5 | 6

declare module '.' {
  interface Operations {
    /** Refuses with 220 when asked too often and with 219 when the store cannot send. */
    'app/user/secret_key': { fields: { phone: string; message_type?: 0; message_type1?: SmsPurpose }; data: unknown }
  }
}
