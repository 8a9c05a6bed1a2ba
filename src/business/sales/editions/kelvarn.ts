import type { SalesEdition } from '../edition'
import { classicSales } from './classic'

export const kelvarnSales: SalesEdition = {
  ...classicSales,
  handsBack: undefined,
  // There it is bremoth's edition that makes the lines.
  productPage: '/pages/_bremoth/kzrmom/productSelect/index',
}
