import { useSalesPrint } from '@/business/sales/useSalesPrint'
import type { ReturnEdition } from './edition'
import type { StoredReturn } from './records'

/** Prints a return as it is stored. Whether it comes from orders or not, it has templates of its own. */
export function useReturnPrint(edition: ReturnEdition) {
  const name = '销售退货单'
  const { print, busy } = useSalesPrint(edition, {
    name,
    path: (id, template) => `/ReturnOrder/queryPrinterReturnOrder/${id}/${template}`,
  })
  return {
    print: ({ id, omReturndiMension: from }: StoredReturn) =>
      print({ id, scene: `${name}_${from === 'customer' ? '客户' : '订单'}维度` }),
    printing: busy,
  }
}
