import type { MenuButtonPermission } from '@/api/permissions'

/** Code of the menu button that permits each card. A card without a code only needs the report in the menu. */
// unconfirmed: the codes of the buttons
const buttons = { money: '', quantities: '', channels: '', payments: '', production: '', stock: '', output: '' }

export type Card = keyof typeof buttons
export const allCards = Object.keys(buttons) as Card[]

/** Returns the cards that a user with these menus may see. If the report appears several times, the last entry counts. */
export function cardsIn(menus: readonly MenuButtonPermission[], buttonCodes: Record<Card, string> = buttons): Card[] {
  const report = menus.filter(({ enCode }) => enCode === 'kzrAppRp').pop()
  const isPermitted = (button: string) => !button || !!report?.buttonPerm?.some(({ enCode }) => enCode === button)
  return report ? allCards.filter(card => isPermitted(buttonCodes[card])) : []
}
