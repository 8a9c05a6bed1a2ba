import type { PageLink } from '@/kit/pages/link'
import {
  amounts,
  openPurchases,
  productionFaults,
  qualityResults,
  stockShares,
  uncollectedSales,
  undeliveredSales,
  type ListGiven,
} from './links'
import { everyItem } from './query'
import type { Domain, ListQuery } from './service'

export interface CardFigure {
  caption: string
  field: string
  unit: string
}

/** A figure that leads to the list behind it. */
export interface DetailFigure extends CardFigure {
  opens: PageLink<ListGiven, unknown>
  type?: string
  /** What the list is asked with beside the month. */
  more?: ListQuery
}

/** What the home shows of a domain. */
export interface DomainCard {
  title: string
  /** The screen with more about it. */
  address: string
  main: CardFigure
  detail: DetailFigure
}

const figure = (caption: string, field: string, unit = '元'): CardFigure => ({ caption, field, unit })

// unconfirmed: all fields but `unReturnedAmount` and `stockWarningNum`

/** By how many percent the main figure of a domain changed since the month before. */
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
    detail: { ...figure('库存预警', 'stockWarningNum', '项'), opens: stockShares, type: 'dullStockNum', more: everyItem },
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
