// What the PDF package calls and the oldest web views lack, in the page as in the worker.

function at<Entry>(this: ArrayLike<Entry>, index: number) {
  return this[index < 0 ? this.length + index : index]
}

function define(owner: object, name: string, value: unknown) {
  if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true })
}

define(Array.prototype, 'at', at)
define(String.prototype, 'at', at)
define(Object.getPrototypeOf(Uint8Array.prototype), 'at', at)

define(String.prototype, 'replaceAll', function replaceAll(this: string, found: string | RegExp, put: string) {
  return typeof found === 'string' ? this.split(found).join(put) : this.replace(found, put)
})

// Only used for the record of a picture that stands on several pages; nobody changes its pixels.
define(globalThis, 'structuredClone', (record: object) => ({ ...record }))
