/*
 * Builds a separate set of figures for each card, each around its own request. Channel sales take
 * a longer way: their rows go through channelShares first, and unknownShares is handed over in the
 * same shape.
 */
import { cardFigures } from '@/business/boards/cardFigures'
import type { PeriodQuery } from '@/business/boards/period'
import { useFigures } from '@/kit/reply'
import { channelShares, unknownShares } from './channels'
import * as service from './service'

export const useCards = () => ({
  money: cardFigures(service.postSalesMoney),
  quantities: cardFigures(service.postSalesNum),
  channels: useFigures(
    async (query: PeriodQuery) => ({ shares: channelShares((await service.postChannelSalesRate(query)).data) }),
    { shares: unknownShares },
  ),
  payments: cardFigures(service.queryPaymentStatistics),
  production: cardFigures(service.postProductRate),
  stock: cardFigures(service.queryMaterialQuantity),
  output: cardFigures(service.getProductTrend),
})
