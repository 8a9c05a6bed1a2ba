/*
 * Runs the printing flow in Vitest's browser mode against a backend and a host that the tests
 * control. The two screens differ only in their print action, and each test begins on a freshly
 * restarted one. A test sets the templates, the device model or the backend's reply before the tap
 * that depends on it, then checks the visible messages, the recorded backend calls and the files
 * in `device.printed`.
 */
import { createBackend, rawAnswer, type Backend } from '@backend/index'
import { answerInPage } from '@backend/inPage'
import { samplePdf } from '@backend/pdf'
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { createApp, defineComponent, h } from 'vue'
import { useFakeHost } from '@/kit/device/fake'
import NoticeHost from '@/kit/notices/NoticeHost.vue'
import PageFrame from '@/kit/pages/PageFrame.vue'
import PageStack from '@/kit/pages/PageStack.vue'
import { screen, setScreenFolders } from '@/kit/pages/screens'
import { restartAt, startPages } from '@/kit/pages/stack'
import { storage } from '@/kit/storage'
import { back, button, tap } from '@/testing/phone'
import { devicePrint, remotePrint, usePrint } from './usePrint'

const device = useFakeHost()
/**
 * Read by the screen's closure on each tap of "label", so a test can replace the list after the
 * page is mounted.
 */
let templates: string[] = []
let backend: Backend
let release = () => {}

/**
 * Has the shape of a lazily imported module: an async function that yields the component as
 * `default`.
 */
const printing = (onPrint: typeof remotePrint) => async () => ({
  default: defineComponent(() => {
    const { print } = usePrint({
      title: '报工记录',
      templates: async () => templates.map(value => ({ label: `模板${value}`, value })),
      // `remotePrint` changes `isRemote` to "2" only if the query already has a value for it, so
      // it has to be present here.
      address: (templateCode, id: string) => ({ address: '/backend/gw/printer', query: { templateCode, id, isRemote: '1' } }),
      none: '该工序未配置打印模板',
      onPrint,
    })
    return () => h(PageFrame, { title: 'records' }, () => h('button', { onClick: () => print('R7') }, 'label'))
  }),
})

const viewer = page.getByRole('dialog', { name: '报工记录' })
const expectText = (text: string) => expect.element(page.getByText(text, { exact: true })).toBeVisible()
const printRequests = () => backend.calls.map(({ query, headers }) => ({ ...query, dversion: headers.dversion }))
/**
 * The ticket and `dversion` come from the storage values set before each test, the id from
 * `print('R7')`.
 */
const commonFields = { id: 'R7', ticket: 'ST-1', dversion: '3' }

// The screens are registered before `startPages`, which opens one of them. The app is mounted once
// and shared by the tests.
beforeAll(async () => {
  const screens = { remote: screen(printing(remotePrint)), device: screen(printing(devicePrint)) }
  setScreenFolders({ '/pages/test': async () => ({ default: screens }) })
  await startPages({ tabs: [], first: '/pages/test/remote' })
  createApp({ render: () => [h(PageStack), h(NoticeHost)] }).mount(document.body.appendChild(document.createElement('div')))
})

beforeEach(async () => {
  storage.set('st-flag', 'ST-1')
  storage.set('dversion', '3')
  backend = createBackend()
  release = answerInPage(backend)
  backend.reply('/printer', rawAnswer(200, 'application/pdf', samplePdf()))
  templates = ['A']
  device.model = 'Phone'
  await restartAt('/pages/test/remote')
})
afterEach(() => {
  release()
  localStorage.clear()
})

test('a phone shows the document of the chosen template and has the backend print it', async () => {
  // With two templates the picker opens. A single one is used without asking, so the other tests
  // go straight to the preview.
  templates = ['A', 'B']
  await tap('label')
  await page.getByText('模板B').click()
  await tap('确定')
  // A canvas is 300 pixels wide until its width is set, so a larger value shows that the page was
  // given its size.
  await expect.poll(() => viewer.element().querySelector('canvas')?.width).toBeGreaterThan(300)
  expect(printRequests()).toEqual([{ ...commonFields, templateCode: 'B', isRemote: '1' }])
  await tap('打印')
  await expectText('打印任务发送成功')
  await expect.element(viewer).not.toBeInTheDocument()
  expect(printRequests()[1]).toEqual({ ...commonFields, templateCode: 'B', isRemote: '2' })
  expect(device.printed).toEqual([])
})

test('a job that fails keeps the viewer, and the back key closes it before the page', async () => {
  await tap('label')
  await expect.element(button('打印')).toBeVisible()
  // The preview already holds its file, so the new reply affects only the print job.
  backend.reply('/printer', rawAnswer(500, 'text/plain', ''))
  await tap('打印')
  await expectText('打印任务发送失败')
  // The HTTP status is 200 here, so the failure is known only from `code` in the body, and its
  // `msg` is what the user sees.
  backend.reply('/printer', rawAnswer(200, 'application/json', '{"code":500,"msg":"打印机未连接"}'))
  await tap('打印')
  await expectText('打印机未连接')
  await expect.element(viewer).toBeVisible()
  await back()
  await expect.element(viewer).not.toBeInTheDocument()
  await expect.element(page.getByRole('heading', { name: 'records' })).toBeVisible()
})

// Both actions try the built-in printer first, which is why one expectation fits both screens.
test.each(['remote', 'device'])('a handheld prints the same file itself (%s)', async address => {
  device.model = 'S60A'
  await restartAt(`/pages/test/${address}`)
  await tap('label')
  await tap('打印')
  await expect.poll(() => device.printed.length).toBe(1)
  expect(await device.printed[0].text()).toBe(samplePdf())
  // The single call loaded the document. `remotePrint` returns before `sendPrintJob` once the
  // handheld has taken the file.
  expect(backend.calls).toHaveLength(1)
})

test('the user is told why a document cannot be printed', async () => {
  templates = []
  await tap('label')
  await expectText('该工序未配置打印模板')
  expect(backend.calls).toEqual([])
  templates = ['A']
  // JSON arrives in place of the document, so loading fails before `show` and no viewer appears.
  backend.reply('/printer', rawAnswer(200, 'application/json', '{"code":500,"msg":"模板已停用"}'))
  await tap('label')
  await expectText('模板已停用')
  await expect.element(viewer).not.toBeInTheDocument()
  backend.reply('/printer', rawAnswer(200, 'application/pdf', samplePdf()))
  await restartAt('/pages/test/device')
  await tap('label')
  await tap('打印')
  await expectText('请使用pda进行打印')
})
