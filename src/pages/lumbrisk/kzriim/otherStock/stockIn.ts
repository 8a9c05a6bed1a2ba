import { ref } from 'vue'
import { endpoints } from '@/api/request'
import { linesToSend } from '@/business/warehouse/documents/written'
import { firstFactory } from '@/business/warehouse/places'
import type { InventoryService, WrittenStockIn } from '@/business/warehouse/service'
import type { PlaceLookups } from '@/components/places'
import { begunOnce } from '@/kit/begunOnce'
import { ignoreRefusal } from '@/kit/refused'
import { storedNumber } from '@/utils/decimal'
import { failures } from '@/utils/rules'
import { writtenStockIn } from '@/business/warehouse/links'
import { documentOf, chosenLine, newDocument, type OtherStockKind } from './document'
import { lineRules, type Currency, type OtherStockInLine } from './stockInRules'

const { get } = endpoints('/ywms/iim/web/', 'gatewayApi')
// unconfirmed: the path
const getBaseCurrencyInfo = get<void, Partial<Currency> | null>('basic/getBaseCurrencyInfo')

/** Goods come in without it, too, or where it does not say its places: no price loses any then. */
async function baseCurrency(): Promise<Currency> {
  try {
    const { currencyCode, moneyDecimal, unitDecimal } = (await getBaseCurrencyInfo()).data ?? {}
    return {
      currencyCode: currencyCode ?? '',
      moneyDecimal: storedNumber(moneyDecimal) ?? 2,
      unitDecimal: storedNumber(unitDecimal) ?? 6,
    }
  } catch (error) {
    ignoreRefusal(error)
    return { currencyCode: '', moneyDecimal: 2, unitDecimal: 6 }
  }
}

export function otherStockIn(service: InventoryService, places: PlaceLookups) {
  /** Known as soon as the document is open: no price may lose its decimal places. */
  const currency = ref<Currency>({ currencyCode: '', moneyDecimal: 0, unitDecimal: 0 })
  /** The document comes anew before each sending, which need not wait for this again, nor for its failure. */
  const findCurrency = begunOnce(baseCurrency)

  async function load(stockInId: string) {
    const { data } = await service.getStockInDetail({ stockInId })
    if (!data) return null
    const { stockInDetailExpVOList, ...head } = data
    return documentOf(head, stockInDetailExpVOList)
  }

  const kind: OtherStockKind<OtherStockInLine> = {
    title: '其它入库',
    key: 'stockInId',
    by: 'materialNo',
    figures: ['applyQuantity', 'auxiliaryQuantity', 'price', 'amount'],
    async open(stockInId) {
      const opened = stockInId ? load(stockInId) : firstFactory(places).then(place => newDocument('OTHER_IN', place))
      const [document, found] = await Promise.all([opened, findCurrency()])
      currency.value = found
      return document
    },
    // What never lay anywhere comes in as well.
    materialsFor: () => ({}),
    lineFrom: (source, head) => ({ ...chosenLine(source, head), applyQuantity: '', auxiliaryQuantity: '' }),
    firstNumber: 0,
    faultsOf: line => failures(lineRules, line),
    save(document, isDraft, stockInId) {
      const status = isDraft ? 'draft' : 'todo'
      const lines = linesToSend(document)
      const body: WrittenStockIn = { ...document.head, stockInId, status, operateType: 'web', stockInDetailCommandList: lines }
      return stockInId ? service.updateStockInWork(body) : service.createStockInWorkScan(body)
    },
    link: writtenStockIn,
  }
  return { kind, currency }
}
