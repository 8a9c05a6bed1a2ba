/** Cards of the board, with their names in the configuration of the tenant. */
// unconfirmed: the names in the configuration
const modules = {
  stock: 'inventory',
  sales: 'salesStatisticsTotal',
  products: 'salesStatistics',
  orders: 'workOrderSchedule',
  salesOrders: 'noOrderSaleOrderSchedule',
  outsourced: 'outsourceWork',
}

export type Card = keyof typeof modules
const allCards = Object.keys(modules) as Card[]

/** Cards to show. If the configuration names none that are known here, all are shown instead of an empty board. */
export function cardsOf(showModules?: readonly string[] | null): Card[] {
  const configuredCards = allCards.filter(card => showModules?.includes(modules[card]))
  return configuredCards.length ? configuredCards : allCards
}
