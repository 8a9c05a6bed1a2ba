const symbol = '[^\\p{L}\\p{N}]'

/**
 * The accessible name of a button must match as a whole. A symbol before or after it, which browsers include in the name, may be
 * left out.
 */
export const accessibleName = (name: string | RegExp) =>
  typeof name === 'string'
    ? new RegExp(`^(${symbol}\\s*)?${name.replace(/[.*+?^${}()|[\]\\/]/g, '\\$&')}(\\s*${symbol})?$`, 'u')
    : name
