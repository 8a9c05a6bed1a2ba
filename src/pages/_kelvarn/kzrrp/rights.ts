import type { MenuButtonPermission } from '@/api/permissions'

/** The button that shows each card. Without one, whoever has the report in his menu sees the card. */
// unconfirmed: the codes
const buttons = { money: '', quantities: '', channels: '', payments: '', production: '', stock: '', output: '' }

export type Card = keyof typeof buttons
export const allCards = Object.keys(buttons) as Card[]

/** The cards that the menus of a user show him. Where several hold the report, the last one counts. */
export function cardsIn(menus: readonly MenuButtonPermission[], needed: Record<Card, string> = buttons): Card[] {
  const report = menus.filter(({ enCode }) => enCode === 'kzrAppRp').pop()
  const may = (button: string) => !button || !!report?.buttonPerm?.some(({ enCode }) => enCode === button)
  return report ? allCards.filter(card => may(needed[card])) : []
}
