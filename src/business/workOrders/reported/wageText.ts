import { figureText } from '@/components/charts/figure'
import { decimal, parseFormatNum } from '@/utils/decimal'

/** A wage to the cent. What has fewer places, or was taken off, stays as the service gives it. */
export const wageText = (wage: unknown) =>
  decimal(wage).gt(0) && /\.\d{3,}$/.test(String(wage)) ? parseFormatNum(wage, 2) : figureText(wage)
