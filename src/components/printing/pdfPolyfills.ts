// Functions that the PDF package needs and the oldest web views lack, both in the page and in the worker.

function at<Entry>(this: ArrayLike<Entry>, index: number) {
  return this[index < 0 ? this.length + index : index]
}

function define(owner: object, name: string, value: unknown) {
  if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true })
}

define(Array.prototype, 'at', at)
define(String.prototype, 'at', at)
define(Object.getPrototypeOf(Uint8Array.prototype), 'at', at)

define(String.prototype, 'replaceAll', function replaceAll(this: string, pattern: string | RegExp, replacement: string) {
  return typeof pattern === 'string' ? this.split(pattern).join(replacement) : this.replace(pattern, replacement)
})

// Only used for the record of a picture that occurs on several pages. A shallow copy is enough, since its pixels never change.
define(globalThis, 'structuredClone', (record: object) => ({ ...record }))
