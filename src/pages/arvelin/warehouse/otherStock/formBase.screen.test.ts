/*
 * Shows the header form in a browser against a backend that answers inside the page, and follows
 * how factory and warehouse depend on each other. The form writes into the reactive header passed
 * to it, so the test can check both the displayed text and the stored codes.
 */
import { createBackend } from '@backend/index'
import { answerInPage } from '@backend/inPage'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, reactive } from 'vue'
import { permittedPlaces } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { field, pick } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import { forgetUser, signInAs } from '@/testing/signInAs'
import { baseFormColumn, newBaseForm } from './baseForm'
import FormBase from './FormBase.vue'

/**
 * Set up while the module loads, and released after the tests together with the signed-in user.
 */
const release = answerInPage(createBackend())
beforeAll(() => signInAs())
afterAll(() => {
  release()
  forgetUser()
})
const service = createInventoryService('/api/kzrim/')

test('a new document starts in the first factory, and only another factory clears its warehouse', async () => {
  const value = reactive(await newBaseForm(permittedPlaces(service)))
  await showPiece(() => h(FormBase, { value, columns: baseFormColumn.OTHER_IN, service }))
  await expect.element(field('工厂')).toHaveValue('第一工厂')

  await pick(field('仓库'), '线边仓')
  await expect.element(field('仓库')).toHaveValue('线边仓/--/--')
  // Picking the current factory again must not clear the warehouse, since the places below it are
  // still valid.
  await pick(field('工厂'), '第一工厂')
  await expect.element(field('仓库')).toHaveValue('线边仓/--/--')
  await pick(field('工厂'), '第二工厂')
  await expect.element(field('仓库')).toHaveValue('')
  expect(value).toMatchObject({ factoryCode: 'F2', warehouseCode: '', warehouseName: '' })

  // Without a factory, tapping the warehouse asks for the factory first.
  value.factoryCode = ''
  await field('仓库').click()
  await expect.element(page.getByText('请选择工厂', { exact: true })).toBeVisible()
  await pick(field('物资属性'), '客供物资')
  expect(value).toMatchObject({ materialProperties: 'CUSTOMER', materialPropertiesName: '客供物资' })
})
