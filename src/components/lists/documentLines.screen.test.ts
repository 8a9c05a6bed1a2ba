/*
 * Opens a stock move of 200 lines from a prepared backend reply and submits it at once, to check
 * that an error far down the document is brought into view.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { field, message, tap } from '@/testing/phone'

const app = useApp()

async function openMove(quantityOf: (at: number) => number | string) {
  const moveDetailList = Array.from({ length: 200 }, (_, at) => ({ itemCode: `M-${at}`, moveQuantity: quantityOf(at) }))
  const places = { outFactoryCode: 'F1', outWarehouseCode: 'W101', inFactoryCode: 'F1', inWarehouseCode: 'W102' }
  app.backend.reply('query-stock-move', { status: 'newing', moveDate: '2026-12-22', ...places, moveDetailList })
  await app.open('/pages/kzrim/stockMove/editForm?moveNo=YD1')
}

const cards = () => [...document.querySelectorAll('[data-line] strong')].map(({ textContent }) => textContent)

test('submitting a long document at once shows its faulty line, and all lines end up in order', async () => {
  await openMove(at => (at === 180 ? '' : 1))
  await field('移动数量').fill('7')
  await tap('提交')
  await message('移动数量不能为空！')
  await expect.element(page.getByText('M-180', { exact: true })).toBeInViewport()
  // Polled, since cards of a long document may still be rendering when the faulty one is already
  // in view. Comparing the whole array also rules out missing, doubled or misplaced lines.
  await expect.poll(cards).toEqual(Array.from({ length: 200 }, (_, at) => `M-${at}`))
  await expect.element(field('移动数量')).toHaveValue('7')
})
