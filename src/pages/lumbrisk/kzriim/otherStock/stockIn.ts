import { ref } from 'vue'
import { endpoints } from '@/api/request'
import { linesToSend } from '@/business/warehouse/documents/linesToSend'
import { firstFactory } from '@/business/warehouse/places'
import type { InventoryService } from '@/business/warehouse/service'
import type { Place, PlaceLookups } from '@/components/places'
import { decimal } from '@/utils/decimal'
import { failures } from '@/utils/rules'
import { documentOf, materialLine, newDocument, type OtherStockHead, type OtherStockKind } from './document'
import { lineRules, type Currency, type OtherStockInLine } from './stockInRules'

interface StoredStockIn extends Partial<OtherStockHead> {
  stockInDetailExpVOList?: (Partial<Place> & { id: string; materialNo: string })[] | null
}

const { get, post } = endpoints('/ywms/iim/web/', 'gatewayApi')
const getStockInEdit = post<{ stockInId: string }, StoredStockIn | null>('stock-in/get-stock-in-edit')
// unconfirmed: the path
const getBaseCurrencyInfo = get<void, Partial<Currency> | null>('basic/getBaseCurrencyInfo')

async function baseCurrency(): Promise<Currency> {
  const { currencyCode, moneyDecimal, unitDecimal } = (await getBaseCurrencyInfo()).data ?? {}
  return {
    currencyCode: currencyCode ?? '',
    moneyDecimal: decimal(moneyDecimal).toNumber(),
    unitDecimal: decimal(unitDecimal).toNumber(),
  }
}

export function otherStockIn(service: InventoryService, places: PlaceLookups) {
  /** Known as soon as the document is open: no price may lose its decimal places. */
  const currency = ref<Currency>({ currencyCode: '', moneyDecimal: 0, unitDecimal: 0 })

  async function load(stockInId: string) {
    const { data } = await getStockInEdit({ stockInId })
    if (!data) return null
    const { stockInDetailExpVOList, ...head } = data
    return documentOf(head, stockInDetailExpVOList)
  }

  const kind: OtherStockKind<OtherStockInLine> = {
    title: '其它入库',
    key: 'stockInId',
    async open(stockInId) {
      const opened = stockInId ? load(stockInId) : firstFactory(places).then(place => newDocument('OTHER_IN', place))
      const [document, found] = await Promise.all([opened, baseCurrency()])
      currency.value = found
      return document
    },
    // What never lay anywhere comes in as well.
    materialsFor: () => ({}),
    lineFrom: (source, head) => ({ ...materialLine(source, head), applyQuantity: '', auxiliaryQuantity: '' }),
    firstNumber: 0,
    faultsOf: line => failures(lineRules, line),
    save(document, stockInId, isDraft) {
      const status = isDraft ? 'draft' : 'todo'
      const lines = linesToSend(document)
      const body = { ...document.basicForm, stockInId, status, operateType: 'web', stockInDetailCommandList: lines }
      return stockInId ? service.updateStockInWork(body) : service.createStockInWorkScan(body)
    },
    event: 'back',
  }
  return { kind, currency }
}
