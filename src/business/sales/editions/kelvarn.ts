import type { SalesEdition } from '../edition'
import { classicSales } from './classic'

export const kelvarnSales: SalesEdition = {
  ...classicSales,
  handsBack: undefined,
  productPage: '/pages/_bremoth/kzrmom/productSelect/index',
}
