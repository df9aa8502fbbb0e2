export * from './cart'
export * from './marketing'
export * from './shared'
export * from './shopping'
