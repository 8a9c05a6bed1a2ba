/*
 * Shows the base form of a stock document in a real browser page and checks how its pickers change
 * the form value. The backend answers inside the page from the moment the module loads, before the
 * user is signed in, and is released after the tests. Each step works on the value the previous
 * one left, so their order matters.
 */
import { createBackend } from '@backend/index'
import { answerInPage } from '@backend/inPage'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, reactive } from 'vue'
import { permittedPlaces } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { showPiece } from '@/testing/piece'
import { forgetUser, signInAs } from '@/testing/signInAs'
import { baseFormColumn, newBaseForm } from './baseForm'
import FormBase from './FormBase.vue'

const release = answerInPage(createBackend())
beforeAll(() => signInAs())
afterAll(() => {
  release()
  forgetUser()
})
const service = createInventoryService('/api/kzrim/')
const field = (name: string) => page.getByRole('textbox', { name })

async function pick(name: string) {
  await page.getByRole('button', { name, exact: true }).click()
  await page.getByRole('button', { name: '确定' }).click()
}

test('a new document begins in the first factory; only another one empties its place', async () => {
  // Reactive, so that changes by the form show in the fields and in the object checked below.
  const value = reactive(await newBaseForm(permittedPlaces(service)))
  await showPiece(() => h(FormBase, { value, columns: baseFormColumn.OTHER_IN, service }))
  await expect.element(field('工厂')).toHaveValue('第一工厂')

  await field('仓库').click()
  await pick('线边仓')
  await expect.element(field('仓库')).toHaveValue('线边仓/--/--')
  await field('工厂').click()
  await pick('第一工厂')
  await expect.element(field('仓库')).toHaveValue('线边仓/--/--')
  await field('工厂').click()
  await pick('第二工厂')
  await expect.element(field('仓库')).toHaveValue('')
  expect(value).toMatchObject({ factoryCode: 'F2', warehouseCode: '', warehouseName: '' })

  // Emptied directly, to reach the state in which a warehouse is asked for without a factory.
  value.factoryCode = ''
  await field('仓库').click()
  await expect.element(page.getByText('请选择工厂', { exact: true })).toBeVisible()
  await field('物资属性').click()
  await pick('客供物资')
  expect(value).toMatchObject({ materialProperties: 'CUSTOMER', materialPropertiesName: '客供物资' })
})
