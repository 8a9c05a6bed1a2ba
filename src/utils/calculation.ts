import { Big } from 'big.js'

/** The value of a typed price such as "12*3=". Nothing: it is no calculation. The text is only read, never run. */
export function evaluate(text: string): number | undefined {
  const left = text.replace(/=\s*$/, '').match(/(\d+\.?\d*|\.\d+)(e[+-]?\d+)?|[-+*/()]|[^\s]/gi) ?? []
  const take = (...signs: string[]) => (left.length && signs.includes(left[0]!) ? left.shift() : undefined)

  function sum(): Big {
    let value = product()
    for (let sign = take('+', '-'); sign; sign = take('+', '-')) value = value[sign === '+' ? 'plus' : 'minus'](product())
    return value
  }
  function product(): Big {
    let value = factor()
    for (let sign = take('*', '/'); sign; sign = take('*', '/')) {
      const by = factor()
      if (sign === '/' && by.eq(0)) throw new RangeError('nothing can be divided by 0')
      value = value[sign === '*' ? 'times' : 'div'](by)
    }
    return value
  }
  function factor(): Big {
    const sign = take('+', '-')
    if (sign) return sign === '-' ? factor().times(-1) : factor()
    if (!take('('))
      return new Big(
        left
          .shift()
          ?.replace(/^\./, '0.')
          .replace(/\.(?=e|$)/i, '') ?? '',
      )
    const value = sum()
    if (!take(')')) throw new SyntaxError('a parenthesis stays open')
    return value
  }

  try {
    const value = sum().toNumber()
    return left.length || !Number.isFinite(value) ? undefined : value
  } catch {
    return undefined
  }
}
