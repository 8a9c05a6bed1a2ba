const sign = '[^\\p{L}\\p{N}]'

/** A button is called by its whole name. The sign before or after it, which a browser reads as part of that, may be left out. */
export const called = (name: string | RegExp) =>
  typeof name === 'string'
    ? new RegExp(`^(${sign}\\s*)?${name.replace(/[.*+?^${}()|[\]\\/]/g, '\\$&')}(\\s*${sign})?$`, 'u')
    : name
