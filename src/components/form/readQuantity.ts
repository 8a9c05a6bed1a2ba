/** Punctuation of Chinese keyboards, with the signs of a number that they stand for. */
const asciiSigns: Record<string, string> = { '．': '.', '。': '.', '｡': '.', '，': ',' }

/**
 * Number that was typed or pasted, without leading zeros: "12.5". Undefined if it is invalid or ambiguous: "1,000" means a
 * thousand to some users, and 1 to those whose keyboard has no other decimal point.
 */
export function readQuantity(typedText: string): string | undefined {
  const text = typedText
    .trim()
    .replace(/[０-９]/g, digit => String.fromCharCode(digit.charCodeAt(0) - 0xfee0))
    .replace(/[．。｡，]/g, sign => asciiSigns[sign])
  const isGrouped = /^[1-9]\d{0,2}(,\d{3})+(\.\d*|,\d{3})$/.test(text)
  const isDecimal = /^\d*,\d{0,2}$/.test(text) || /^0?,\d*$/.test(text)
  const number = isGrouped ? text.replace(/,/g, '') : isDecimal ? text.replace(',', '.') : text
  if (!/^\d*\.?\d*$/.test(number)) return undefined
  return number
    .replace(/\.$/, '')
    .replace(/^0+(?=\d)/, '')
    .replace(/^\./, '0.')
}

const leadingMinus = /^\s*[-－−–—]/

/** Number that was typed and may be negative, such as a measured value. */
export function readSigned(typedText: string): string | undefined {
  const number = readQuantity(typedText.replace(leadingMinus, ''))
  return leadingMinus.test(typedText) && Number(number) ? `-${number}` : number
}

export const withOtherSign = (typedText: string) =>
  leadingMinus.test(typedText) ? typedText.replace(leadingMinus, '') : `-${typedText}`
