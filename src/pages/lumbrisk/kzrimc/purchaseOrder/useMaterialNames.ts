/*
 * Fills in, for lines that lack them, the supplier's names and the last print contents. `complete`
 * collects the item codes to ask about, `ask` fetches both answers, and the callback writes them
 * into the lines.
 */
import { useReply } from '@/kit/reply'
import type { OrderFormLine } from './records'
import { orderService } from './service'

interface Question {
  vendorCode: string
  itemCodeList: string[]
}

async function ask(asked: Question) {
  const specs = await orderService.updateMaterialSpec(asked)
  const prints = await orderService.queryLastPrintByItem({ itemCodeList: asked.itemCodeList })
  return { specs: specs.data ?? [], prints: prints.data ?? [] }
}

/** How the supplier names the materials of an order, and what was printed on them last. Both go along with its lines. */
export function useMaterialNames(lines: () => OrderFormLine[]) {
  // Only `undefined` counts as unknown. An empty text means that it was asked and nothing was
  // found, so such a line is not asked about again.
  const unknown = () => lines().filter(({ vendorMaterialSpec }) => vendorMaterialSpec === undefined)
  const names = useReply(ask, null, ({ specs, prints }) => {
    for (const line of unknown()) {
      const isSame = ({ itemCode }: { itemCode: string }) => itemCode === line.itemCode
      const { vendorMaterialSpec = '', vendorProductName = '' } = specs.find(isSame) ?? {}
      const printContentList = prints.find(isSame)?.lastPrintContentList ?? []
      // Empty values drop out before joining: "A", "" and "B" give "A,B".
      const printContentValueStr = printContentList.flatMap(({ printValue }) => printValue || []).join(',')
      Object.assign(line, { vendorMaterialSpec, vendorProductName, printContentList, printContentValueStr })
    }
  })
  return {
    names,
    complete(vendorCode: string) {
      // Two lines with the same material ask for it once, and both are filled from the one answer.
      const itemCodeList = [...new Set(unknown().map(({ itemCode }) => itemCode))]
      names.reset()
      return itemCodeList.length ? names.ask({ vendorCode, itemCodeList }) : undefined
    },
  }
}
