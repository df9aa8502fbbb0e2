// Libraries use these three, and Chrome 90 and iOS 15.0 lack them. Imported first, since Pinia asks while it loads.
supply(Object, 'hasOwn', (object: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(object, key))

// The description editor's.
supply(Array.prototype, 'at', function (this: unknown[], index: number) {
  return this[index < 0 ? this.length + index : index]
})
supply(Array.prototype, 'findLast', function (this: unknown[], test: (...args: unknown[]) => unknown) {
  for (let at = this.length - 1; at >= 0; at--) if (test(this[at], at, this)) return this[at]
})

function supply(owner: object, name: string, value: unknown) {
  if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true })
}
