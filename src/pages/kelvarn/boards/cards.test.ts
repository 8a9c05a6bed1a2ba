/*
 * Checks the sums by sales channel and the rights to the cards of the report. Both functions are
 * pure, so plain rows and menus are enough.
 */
import { expect, test } from 'vitest'
import { channelShares } from './channels'
import { allCards, cardsIn } from './rights'

test('each channel has its own quantity, and rows without a known channel are ignored', () => {
  const rows = [
    { productTypeName: '内销', saleNum: '30' },
    { productTypeName: '外贸', saleNum: 12.5 },
    { productTypeName: '', saleNum: 99 },
    { saleNum: 99 },
    { productTypeName: '直播', saleNum: 99 },
    { productTypeName: '其它', saleNum: '待统计' },
  ]
  // The part 外贸 matches 外贸渠道 and replaces its name. An empty name would be contained in every
  // channel, so it is ignored. A quantity that is no number counts as 0, and the order is that of
  // the channels, not of the rows.
  expect(channelShares(rows).map(({ name, value }) => `${name} ${value}`)).toEqual([
    '外贸 12.5',
    '内销 30',
    '电商OEM 0',
    '其它 0',
  ])
  expect(channelShares(null).map(({ name, value }) => `${name} ${value}`)).toContain('外贸渠道 0')
})

test('a card needs the report in the menu, and its button if that has a code', () => {
  const report = (...buttons: string[]) => ({ enCode: 'kzrAppRp', buttonPerm: buttons.map(enCode => ({ enCode })) })
  // Only the money card gets a code. The others keep an empty one and need nothing but the report.
  const codes = { ...Object.fromEntries(allCards.map(card => [card, ''])), money: 'btn_money' } as Parameters<typeof cardsIn>[1]
  const others = allCards.filter(card => card !== 'money')
  expect(cardsIn([{ enCode: 'sales' }])).toEqual([])
  expect(cardsIn([{ enCode: 'kzrAppRp' }])).toEqual(allCards)
  expect(cardsIn([report('btn_money')], codes)).toEqual(allCards)
  // The last entry of the report counts. It lacks btn_money, so the right in the first entry no
  // longer helps.
  expect(cardsIn([report('btn_money'), report('btn_other')], codes)).toEqual(others)
})
