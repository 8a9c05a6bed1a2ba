import type { PageLink } from '@/kit/pages/link'
import {
  amounts,
  openPurchases,
  productionFaults,
  qualityResults,
  stockShares,
  uncollectedSales,
  undeliveredSales,
  type ListPageQuery,
} from './links'
import { allItemsQuery } from './query'
import type { Domain, ListQuery } from './service'

export interface CardFigure {
  caption: string
  field: string
  unit: string
}

/** Figure that opens the list behind it. */
export interface DetailFigure extends CardFigure {
  opens: PageLink<ListPageQuery, unknown>
  type?: string
  /** Query fields of the list in addition to the month. */
  more?: ListQuery
}

/** Card of a domain on the home page. */
export interface DomainCard {
  title: string
  /** Page with the details of the domain. */
  address: string
  main: CardFigure
  detail: DetailFigure
}

const figure = (caption: string, field: string, unit = '元'): CardFigure => ({ caption, field, unit })

// unconfirmed: all field names but `unReturnedAmount` and `stockWarningNum`

/** Field with the change of the main figure against the previous month, in percent. */
export const changeField = 'monthCircleMonth'

export const unsentSales: DetailFigure = { ...figure('未发货数量', 'unSendNum', '件'), opens: undeliveredSales }

export const domainCards: Record<Domain, DomainCard> = {
  saleDomain: {
    title: '销售',
    address: './salesAnalysis',
    main: figure('销售金额', 'saleAmount'),
    detail: { ...figure('未回款金额', 'unReturnedAmount'), opens: uncollectedSales },
  },
  stockDomain: {
    title: '库存',
    address: './inventoryAnalysis',
    main: figure('库存金额', 'stockAmount'),
    detail: { ...figure('库存预警', 'stockWarningNum', '项'), opens: stockShares, type: 'dullStockNum', more: allItemsQuery },
  },
  purchaseDomain: {
    title: '采购',
    address: './purchaseAnalysis',
    main: figure('采购金额', 'purchaseAmount'),
    detail: { ...figure('未到货数量', 'unReceiveNum', '件'), opens: openPurchases, type: 'unReceiveNum' },
  },
  produceDomain: {
    title: '生产',
    address: './productAnalysis',
    main: figure('生产数量', 'produceNum', '件'),
    detail: { ...figure('逾期计划', 'produceOverdueNum', '项'), opens: productionFaults, type: 'produceOverdueNum' },
  },
  qualityDomain: {
    title: '质量',
    address: './qualityAnalysis',
    main: figure('一次合格率', 'passRate', '%'),
    detail: { ...figure('来料不合格数', 'unqualifiedNum', '件'), opens: qualityResults, type: 'productNum_2' },
  },
  financeDomain: {
    title: '财务',
    address: './financialAnalysis',
    main: figure('应收金额', 'receiveAmount'),
    detail: {
      ...figure('超期未收金额', 'overdueUnpaidAmount'),
      opens: amounts,
      type: 'overdueUnpaidAmount',
      more: { customName: '' },
    },
  },
}
