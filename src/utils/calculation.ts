/*
 * Evaluates typed arithmetic by recursive descent. The text is split into tokens once, and `sum`,
 * `product` and `factor` consume that shared list from its front, so "*" and "/" bind tighter than
 * "+" and "-". Big keeps decimals exact: "0.1+0.2" gives 0.3.
 */
import { Big } from 'big.js'

/** The value of a typed calculation such as "12*3=". Undefined if the text is none. It is parsed, never run as code. */
export function evaluate(text: string): number | undefined {
  // Any other visible character becomes a token of its own, so "12a" leaves "a" over and ends as
  // undefined.
  const tokens = text.replace(/=\s*$/, '').match(/(\d+\.?\d*|\.\d+)(e[+-]?\d+)?|[-+*/()]|[^\s]/gi) ?? []
  const takeToken = (...signs: string[]) => (tokens.length && signs.includes(tokens[0]!) ? tokens.shift() : undefined)

  function sum(): Big {
    let value = product()
    for (let sign = takeToken('+', '-'); sign; sign = takeToken('+', '-'))
      value = value[sign === '+' ? 'plus' : 'minus'](product())
    return value
  }
  function product(): Big {
    let value = factor()
    for (let sign = takeToken('*', '/'); sign; sign = takeToken('*', '/')) {
      const operand = factor()
      if (sign === '/' && operand.eq(0)) throw new RangeError('nothing can be divided by 0')
      value = value[sign === '*' ? 'times' : 'div'](operand)
    }
    return value
  }
  function factor(): Big {
    const sign = takeToken('+', '-')
    // Signs may repeat: "2--3" is 2 minus -3, which is 5.
    if (sign) return sign === '-' ? factor().times(-1) : factor()
    if (!takeToken('('))
      return new Big(
        tokens
          .shift()
          ?.replace(/^\./, '0.')
          .replace(/\.(?=e|$)/i, '') ?? '',
      )
    const value = sum()
    if (!takeToken(')')) throw new SyntaxError('a parenthesis stays open')
    return value
  }

  try {
    const value = sum().toNumber()
    return tokens.length || !Number.isFinite(value) ? undefined : value
  } catch {
    // An empty text ends here too, because Big refuses ''.
    return undefined
  }
}
