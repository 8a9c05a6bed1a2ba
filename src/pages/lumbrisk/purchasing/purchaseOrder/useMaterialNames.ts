/*
 * Fills in names for lines whose vendorMaterialSpec is still undefined, which serves as the mark
 * of an unnamed line. The material codes are collected when complete is called, but the lines are
 * looked up again when the reply arrives, so removed lines are left alone.
 */
import { useReply } from '@/kit/reply'
import type { OrderFormLine } from './records'
import { orderService } from './service'

interface NamesQuery {
  vendorCode: string
  itemCodeList: string[]
}

async function loadNames(query: NamesQuery) {
  const specs = await orderService.updateMaterialSpec(query)
  const prints = await orderService.queryLastPrintByItem({ itemCodeList: query.itemCodeList })
  return { specs: specs.data ?? [], prints: prints.data ?? [] }
}

/** Completes the lines of an order with the supplier's names of the materials, and with what was last printed on them. */
export function useMaterialNames(lines: () => OrderFormLine[]) {
  const unnamedLines = () => lines().filter(({ vendorMaterialSpec }) => vendorMaterialSpec === undefined)
  const names = useReply(loadNames, null, ({ specs, prints }) => {
    for (const line of unnamedLines()) {
      const isSame = ({ itemCode }: { itemCode: string }) => itemCode === line.itemCode
      // A material without a reply gets empty strings, so its line no longer counts as unnamed.
      const { vendorMaterialSpec = '', vendorProductName = '' } = specs.find(isSame) ?? {}
      const printContentList = prints.find(isSame)?.lastPrintContentList ?? []
      // Empty values are dropped: "A", "" and "B" give "A,B".
      const printContentValueStr = printContentList.flatMap(({ printValue }) => printValue || []).join(',')
      Object.assign(line, { vendorMaterialSpec, vendorProductName, printContentList, printContentValueStr })
    }
  })
  return {
    names,
    complete(vendorCode: string) {
      // Two lines of the same material ask for its code once.
      const itemCodeList = [...new Set(unnamedLines().map(({ itemCode }) => itemCode))]
      names.reset()
      return itemCodeList.length ? names.ask({ vendorCode, itemCodeList }) : undefined
    },
  }
}
