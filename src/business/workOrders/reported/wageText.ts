import { figureText } from '@/components/charts/figure'
import { decimal, parseFormatNum } from '@/utils/decimal'

/** Text of a wage, rounded to cents. Deductions, and wages with up to two decimal places, stay as the service sends them. */
export const wageText = (wage: unknown) =>
  decimal(wage).gt(0) && /\.\d{3,}$/.test(String(wage)) ? parseFormatNum(wage, 2) : figureText(wage)
