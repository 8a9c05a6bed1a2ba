import { materialOf } from './warehouse/materials'

/** What customers have ordered, line by line: others buy for it, or have it worked on. */
export const createSalesLines = () =>
  [
    { omOrder: 'SO2612001', omProductindex: '10', product: 'M-3002', omQuantity: 120, packageAmount: 1, saleMethod: 'byPiece' },
    {
      omOrder: 'SO2612001',
      omProductindex: '20',
      product: 'M-2001',
      omQuantity: 3,
      packageAmount: 12,
      saleMethod: 'byLargePackage',
    },
    { omOrder: 'SO2612007', omProductindex: '10', product: 'M-3001', omQuantity: 8, packageAmount: 1, saleMethod: 'byPiece' },
  ].map(({ product, ...line }) => ({ ...line, omProductmodel: product, omProductname: materialOf(product)!.modelName }))

export type SalesLine = ReturnType<typeof createSalesLines>[number]
