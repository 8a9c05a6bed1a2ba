/** The signs of Chinese keyboards beside those of a number. */
const plain: Record<string, string> = { '．': '.', '。': '.', '｡': '.', '，': ',' }

/**
 * The number that was typed or pasted, without needless zeros: "12.5". Nothing when it may be read in two ways: "1,000" is a
 * thousand to one and 1 to another, whose keyboard has no other decimal point.
 */
export function readQuantity(typed: string): string | undefined {
  const text = typed
    .trim()
    .replace(/[０-９]/g, digit => String.fromCharCode(digit.charCodeAt(0) - 0xfee0))
    .replace(/[．。｡，]/g, sign => plain[sign])
  const isGrouped = /^[1-9]\d{0,2}(,\d{3})+(\.\d*|,\d{3})$/.test(text)
  const isDecimal = /^\d*,\d{0,2}$/.test(text) || /^0?,\d*$/.test(text)
  const number = isGrouped ? text.replace(/,/g, '') : isDecimal ? text.replace(',', '.') : text
  if (!/^\d*\.?\d*$/.test(number)) return undefined
  return number
    .replace(/\.$/, '')
    .replace(/^0+(?=\d)/, '')
    .replace(/^\./, '0.')
}

const minus = /^\s*[-－−–—]/

/** The same for what may lie below zero, such as a measured value. */
export function readSigned(typed: string): string | undefined {
  const number = readQuantity(typed.replace(minus, ''))
  return minus.test(typed) && Number(number) ? `-${number}` : number
}

export const withOtherSign = (typed: string) => (minus.test(typed) ? typed.replace(minus, '') : `-${typed}`)
