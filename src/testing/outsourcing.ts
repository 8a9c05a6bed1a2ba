/*
 * Finds the cards of outsourcing orders and fills in their forms through pickers, each of which is
 * closed by confirming the topmost popup.
 */
import { page } from 'vitest/browser'
import { choice, field, tap } from './phone'

// Steps that the tests of outsourcing share.

export const orders = '/pages/_arvelin/kzrcsto/work-procedure/index'

export const card = (text: string) => page.getByRole('article').filter({ hasText: text })

export const act = (order: string, action: string) => card(order).getByRole('button', { name: action }).click()

/** The topmost popup is the last in the document. */
export const confirm = () => tap('确定', -1)

export async function choose(label: string, option: string) {
  await field(label).click()
  await tap(option)
  await confirm()
}

/**
 * With the levels A, B and C it opens what lies below A, then below B, and selects C. A single
 * level is selected at once.
 */
export async function choosePlace(...levels: string[]) {
  await choose('厂别', '第一工厂')
  await field('仓库/库区/库位').click()
  for (const level of levels.slice(0, -1)) await tap(`${level}的下级`)
  await choice(levels[levels.length - 1]).click()
  await confirm()
}
