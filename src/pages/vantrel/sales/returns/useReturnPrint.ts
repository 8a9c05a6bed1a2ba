import { useSalesPrint } from '@/business/sales/useSalesPrint'
import type { ReturnEdition } from './edition'
import type { StoredReturn } from './records'

/** Prints a stored return. Returns of order lines and of products have separate templates. */
export function useReturnPrint(edition: ReturnEdition) {
  const name = '销售退货单'
  const { print, busy } = useSalesPrint(edition, {
    name,
    path: (id, template) => `/ReturnOrder/queryPrinterReturnOrder/${id}/${template}`,
  })
  return {
    print: ({ id, omReturndiMension: origin }: StoredReturn) =>
      print({ id, scene: `${name}_${origin === 'customer' ? '客户' : '订单'}维度` }),
    printing: busy,
  }
}
