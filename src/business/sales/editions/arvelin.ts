/*
 * Derives the order and delivery settings of arvelin from the classic ones. Each object spreads
 * its classic counterpart first and then overrides single fields, so a change to the classic
 * settings also takes effect here wherever no override stands. The delivery settings carry a
 * changed copy of the order settings.
 */
import { parseFormatNum } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import { withLocalSearch } from '../customers/customer'
import { arvelinCancelRules } from '../deliveries/cancelRules'
import type { DeliveryEdition } from '../deliveries/edition'
import { documentCounting } from '../deliveries/lines/counting'
import { mainUnitNames } from '../deliveries/lines/units'
import type { SalesEdition } from '../edition'
import { packages } from '../lines/counting/packages'
import { classicDeliveries, classicSales } from './classic'

const channelNames = { foreignTradeChannel: '外贸渠道', domestic: '内销', onlieRetailers: '电商OEM', other: '其他' }

export const arvelinSales: SalesEdition = {
  ...classicSales,
  service: withLocalSearch(classicSales.service, channelNames),
  files: undefined,
  showsMoney: true,
  storesDecimalPlaces: true,
  totalPlaces: 2,
  counting: packages,
  // A quantity for which `isNull` holds makes the first entry false, while an empty route or
  // remark is shown as '--'.
  cardFields: () => [
    // Stored lines may lack the available quantity, which does not mean 0.
    [
      '可用',
      ({ availableQuantity: quantity, unitMeasure }) => !isNull(quantity) && parseFormatNum(quantity, Number(unitMeasure)),
    ],
    ['工艺路线', ({ omRouteName }) => omRouteName || '--'],
    ['备注', ({ remark }) => remark || '--'],
  ],
  cardTag: undefined,
  hasTextGiftTag: true,
  fieldsPassedToLines: ['omSettlcurrency', 'omOrdertaxrate', 'omExpectedtime', 'omFaccode'],
  channelNames,
  initialQuantity: 1,
  // Ignores the list of rates, so the initial rate is empty instead of the first entry's code as
  // in the classic edition.
  initialTaxRate: () => '',
  hasRemark: true,
}

/**
 * `arvelinSales` is copied for `sales`, so orders keep `showsMoney: true`. The service, checks and
 * printer path come from the classic deliveries.
 */
export const arvelinDeliveries: DeliveryEdition = {
  ...classicDeliveries,
  // For deliveries the service decides who sees prices.
  sales: { ...arvelinSales, showsMoney: undefined },
  counting: documentCounting(
    {
      ...mainUnitNames,
      omPackageSize: 'omPackageSize',
      omPackageNum: 'omPackageNum',
      omRemainder: 'omRemainder',
      omAllPackageNum: 'omAllPackageNum',
    },
    packages,
  ),
  warehouseName: 'omDeliverstockcn',
  origins: ['customer'],
  cancelRules: arvelinCancelRules,
  warning: { title: '温馨提示', question: '是否继续？' },
}
