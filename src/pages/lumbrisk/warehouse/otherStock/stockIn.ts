import { ref } from 'vue'
import { endpoints } from '@/api/request'
import { linesToSend } from '@/business/warehouse/documents/documentForm'
import { firstFactory } from '@/business/warehouse/places'
import type { InventoryService, ManualStockIn } from '@/business/warehouse/service'
import type { PlaceLookups } from '@/components/places'
import { callOnce } from '@/kit/callOnce'
import { ignoreReportedError } from '@/kit/reportedError'
import { storedNumber } from '@/utils/decimal'
import { failures } from '@/utils/rules'
import { manualStockIn } from '@/business/warehouse/links'
import { documentOf, newStockLine, newDocument, type OtherStockKind } from './document'
import { lineRules, type Currency, type OtherStockInLine } from './stockInRules'

const { get } = endpoints('/ywms/iim/web/', 'gatewayApi')
// unconfirmed: the path
const getBaseCurrencyInfo = get<void, Partial<Currency> | null>('basic/getBaseCurrencyInfo')

/**
 * Loads the currency of the tenant. If the service fails or names no decimal places, defaults apply that round no price
 * noticeably.
 */
async function baseCurrency(): Promise<Currency> {
  try {
    const { currencyCode, moneyDecimal, unitDecimal } = (await getBaseCurrencyInfo()).data ?? {}
    return {
      currencyCode: currencyCode ?? '',
      moneyDecimal: storedNumber(moneyDecimal) ?? 2,
      unitDecimal: storedNumber(unitDecimal) ?? 6,
    }
  } catch (error) {
    ignoreReportedError(error)
    return { currencyCode: '', moneyDecimal: 2, unitDecimal: 6 }
  }
}

export function otherStockIn(service: InventoryService, places: PlaceLookups) {
  /** Loaded together with the document, so that no price is rounded to 0 decimal places. */
  const currency = ref<Currency>({ currencyCode: '', moneyDecimal: 0, unitDecimal: 0 })
  /** The document is reloaded before each submission, the currency is not, even if loading it has failed. */
  const loadCurrency = callOnce(baseCurrency)

  async function load(stockInId: string) {
    const { data } = await service.getStockInDetail({ stockInId })
    if (!data) return null
    const { stockInDetailExpVOList, ...head } = data
    return documentOf(head, stockInDetailExpVOList)
  }

  const kind: OtherStockKind<OtherStockInLine> = {
    title: '其它入库',
    key: 'stockInId',
    lineKeyField: 'materialNo',
    figures: ['applyQuantity', 'auxiliaryQuantity', 'price', 'amount'],
    async open(stockInId) {
      const loadDocument = stockInId ? load(stockInId) : firstFactory(places).then(place => newDocument('OTHER_IN', place))
      const [document, loadedCurrency] = await Promise.all([loadDocument, loadCurrency()])
      currency.value = loadedCurrency
      return document
    },
    // Materials that were never in stock can be received as well.
    materialsFor: () => ({}),
    lineFrom: (source, head) => ({ ...newStockLine(source, head), applyQuantity: '', auxiliaryQuantity: '' }),
    firstNumber: 0,
    faultsOf: line => failures(lineRules, line),
    save(document, isDraft, stockInId) {
      const status = isDraft ? 'draft' : 'todo'
      const lines = linesToSend(document)
      const body: ManualStockIn = { ...document.head, stockInId, status, operateType: 'web', stockInDetailCommandList: lines }
      return stockInId ? service.updateStockInWork(body) : service.createStockInWorkScan(body)
    },
    link: manualStockIn,
  }
  return { kind, currency }
}
