/** The cards of the board, by the names with which the tenant's configuration shows them. */
// unconfirmed: the names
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

/** A configuration that names no card known here shows all: an empty board would help nobody. */
export function cardsOf(showModules?: readonly string[] | null): Card[] {
  const named = allCards.filter(card => showModules?.includes(modules[card]))
  return named.length ? named : allCards
}
