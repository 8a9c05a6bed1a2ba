import type { SalesEdition } from '../edition'
import { classicSales } from './classic'

export const kelvarnSales: SalesEdition = {
  ...classicSales,
  handsBack: undefined,
  // Kelvarn uses the product page of bremoth.
  productPage: '/pages/_bremoth/kzrmom/productSelect/index',
}
