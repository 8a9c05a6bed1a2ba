import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { createApp, defineComponent, h, ref, watch } from 'vue'
import { Popup } from 'vant'
import { askUser } from '../notices/dialog'
import NoticeHost from '../notices/NoticeHost.vue'
import { popup } from '../notices/popup'
import PageFrame from '../pages/PageFrame.vue'
import PageStack from '../pages/PageStack.vue'
import { screen, setScreenFolders } from '../pages/screens'
import { openAbove, restartAt, startPages } from '../pages/stack'
import photo from './camera/label.jpg'
import { scanCode, usePdaScan } from './index'
import { phoneHost, type FactoryHost, type ScanExtras } from './phone'

const happened: string[] = []
const typed = ref('')
const popupOpen = ref(false)
const note = (text: string) => happened.push(text)

const form = () => [
  h('form', { onSubmit: (event: Event) => (event.preventDefault(), note('sent')) }, [
    h('input', {
      'aria-label': 'amount',
      value: typed.value,
      onInput: (event: InputEvent) => (typed.value = (event.target as HTMLInputElement).value),
    }),
  ]),
  h('button', { onClick: () => note('tapped') }, 'save'),
]
const Sheet = defineComponent(() => {
  usePdaScan(code => note(`popup ${code}`))
  return () => 'sheet'
})
const asking = defineComponent(() => {
  let seen = ''
  watch(typed, text => (seen = text))
  usePdaScan(code => note(`list ${code}${seen === typed.value ? '' : ', before the field was seen without it'}`))
  return () => h(PageFrame, { title: 'list' }, () => [form(), h(Popup, { show: popupOpen.value }, () => h(Sheet))])
})
const above = defineComponent(() => {
  usePdaScan(code => note(`above ${code}`))
  return () => h(PageFrame, { title: 'above' })
})
/** Asks for codes once it has what it needs. */
const isReady = ref(false)
const Lines = defineComponent(() => {
  usePdaScan(code => note(`late ${code}`))
  return () => 'lines'
})
const late = defineComponent(() => () => h(PageFrame, { title: 'late' }, () => isReady.value && h(Lines)))
let giveTable = () => {}
const quantity = h('input', { 'aria-label': 'quantity', inputmode: 'decimal' })
const plain = defineComponent(() => () => h(PageFrame, { title: 'plain' }, () => [form(), quantity]))

// Real keys, but at a pace that does not depend on how busy the machine is.
let pace = 0
let clock = 0
const times = new WeakMap<Event, number>()
vi.spyOn(Event.prototype, 'timeStamp', 'get').mockImplementation(function timeStamp(this: Event) {
  if (!times.has(this)) times.set(this, (clock += pace))
  return times.get(this)!
})
function keys(text: string, time: number) {
  clock += 500
  pace = time
  return userEvent.keyboard(text)
}
const scan = (code: string) => keys(`${code}{Enter}`, 5)
const typeByHand = (text: string) => keys(text, 70)
/** One key comes late, as on a busy device. */
async function scanWithPause(start: string, rest: string) {
  await keys(start, 5)
  clock += 70
  await userEvent.keyboard(`${rest}{Enter}`)
}
const pause = (time: number) => new Promise(resolve => setTimeout(resolve, time))
const field = page.getByLabelText('amount')
/** A page that is there has a moment to ask for codes. That must not pass because the machine is busy. */
function standStill() {
  const now = performance.now()
  const clocks = vi.spyOn(performance, 'now').mockReturnValue(now)
  onTestFinished(() => clocks.mockRestore())
  return clocks
}
// Learnt late, a message may have gone by then.
const told: string[] = []
watch(
  () => popup.popup_list.length,
  () => told.push(...popup.popup_list.splice(0).map(({ content }) => content)),
  { flush: 'sync' },
)

beforeAll(async () => {
  const screens = {
    list: screen(async () => ({ default: asking })),
    above: screen(async () => ({ default: above })),
    plain: screen(async () => ({ default: plain })),
  }
  const table = { default: { late: screen(async () => ({ default: late })) } }
  setScreenFolders({
    '/pages/test': async () => ({ default: screens }),
    '/pages/slow': () => new Promise(resolve => (giveTable = () => resolve(table))),
  })
  await startPages({ tabs: [], first: '/pages/test/plain' })
  createApp({ render: () => [h(PageStack), h(NoticeHost)] }).mount(document.body.appendChild(document.createElement('div')))
})

beforeEach(async () => {
  typed.value = ''
  popupOpen.value = false
  await restartAt('/pages/test/list')
  await expect.element(page.getByRole('heading', { name: 'list' })).toBeVisible()
  await pause(200)
  happened.splice(0)
})

test('a scan leaves the field as it was, and what a person types stays', async () => {
  await field.click()
  await typeByHand('12')
  await scan('KZR-0001')
  await expect.poll(() => happened).toEqual(['list KZR-0001'])
  expect(typed.value).toBe('12')
  await typeByHand('.5')
  await expect.element(field).toHaveValue('12.5')
  await typeByHand('{Enter}')
  expect(happened).toEqual(['list KZR-0001', 'sent'])
  await scanWithPause('W10', '1-A-01&3')
  await expect.poll(() => happened).toEqual(['list KZR-0001', 'sent', 'list W101-A-01&3'])
  await expect.element(field).toHaveValue('12.5')
})

test('where no page asks for codes they are text, but the Enter of the scanner sends and taps nothing', async () => {
  await restartAt('/pages/test/plain')
  await field.click()
  await scan('KZR-0001')
  await expect.element(field).toHaveValue('KZR-0001')
  await page.getByLabelText('quantity').click()
  await typeByHand('12')
  await scan('KZR-0001')
  await expect.element(page.getByLabelText('quantity')).toHaveValue('12')
  await page.getByRole('button', { name: 'save' }).click()
  await scan('KZR 01')
  expect(happened).toEqual(['tapped'])
  await typeByHand('{Enter}')
  expect(happened).toEqual(['tapped', 'tapped'])
})

test('no scan answers an open question or taps a button, not even one that ends with two Enters', async () => {
  await restartAt('/pages/test/plain')
  await page.getByRole('button', { name: 'save' }).click()
  await scan('KZR-0001{Enter}')
  expect(happened).toEqual(['tapped'])
  void askUser('Again?').then(agreed => note(`agreed ${agreed}`))
  await expect.element(page.getByRole('dialog')).toHaveFocus()
  await scan('KZR-0001{Enter}')
  await pause(50)
  expect(happened).toEqual(['tapped'])
  await page.getByRole('button', { name: '取消' }).click()
  await expect.poll(() => happened).toEqual(['tapped', 'agreed false'])
})

test('a code goes to the open popup, else to the page that is shown', async () => {
  await scan('A01')
  await pause(160)
  popupOpen.value = true
  await expect.element(page.getByText('sheet')).toBeVisible()
  await scan('A02')
  await pause(160)
  popupOpen.value = false
  await expect.element(page.getByText('sheet')).not.toBeInTheDocument()
  await scan('A03')
  await pause(160)
  await openAbove('/pages/test/above')
  await expect.element(page.getByRole('heading', { name: 'above' })).toBeVisible()
  await scan('A04')
  await pause(160)
  history.back()
  await expect.element(page.getByRole('heading', { name: 'list' })).toBeVisible()
  await scan('A05')
  await expect.poll(() => happened).toEqual(['list A01', 'popup A02', 'list A03', 'above A04', 'list A05'])
})

test('what is scanned while a page opens goes to it once it asks, and to no other one', async () => {
  const isTold = (text: string) => expect.poll(() => told.splice(0)).toEqual([text])
  const missed = '刚才的条码未生效，请重新扫描'
  told.splice(0)
  const clocks = standStill()
  void openAbove('/pages/slow/late')
  await scan('A01')
  giveTable()
  await expect.element(page.getByRole('heading', { name: 'late' })).toBeVisible()
  await scan('A02')
  await pause(300)
  expect(happened).toEqual([])
  isReady.value = true
  await expect.poll(() => happened).toEqual(['late A01', 'late A02'])
  clocks.mockRestore()

  void openAbove('/pages/test/plain')
  await scan('A03')
  await isTold('当前不能扫码')

  await restartAt('/pages/test/list')
  void openAbove('/pages/slow/missing')
  await scan('A04')
  giveTable()
  await isTold(missed)
  await scan('A05')
  await expect.poll(() => happened).toEqual(['late A01', 'late A02', 'list A05'])

  // Nor does it follow him to the page that he goes back to.
  isReady.value = false
  standStill()
  void openAbove('/pages/slow/late')
  giveTable()
  await expect.element(page.getByRole('heading', { name: 'late' })).toBeVisible()
  await scan('A06')
  history.back()
  await isTold(missed)
  await scan('A07')
  await expect.poll(() => happened.slice(3)).toEqual(['list A07'])
})

test.each([
  ['any label: the one in the middle', undefined, 'SM&物料=M-2041&batch=B20260711'],
  ['bar codes only', ['code_128'], 'KZR0001234'],
])('without a live camera a photo is read, %s', async (_, formats, expected) => {
  const code = scanCode(formats)
  await expect.element(page.getByRole('button', { name: '拍照识别' })).toBeVisible()
  await userEvent.upload(
    page.getByLabelText('条码照片'),
    new File([await (await fetch(photo)).blob()], 'label.jpg', { type: 'image/jpeg' }),
  )
  expect(await code).toBe(expected)
  expect(document.querySelector('.camera-scan')).toBeNull()
})

test('the back key closes the camera, as does a page that opens by itself, and the scan key answers for it', async () => {
  for (const close of [() => openAbove('/pages/test/above'), () => history.back()]) {
    const closed = scanCode()
    await expect.element(page.getByRole('button', { name: '拍照识别' })).toBeVisible()
    void close()
    expect(await closed).toBeUndefined()
  }
  await expect.element(page.getByRole('heading', { name: 'above' })).toBeVisible()
  const scanned = scanCode()
  await expect.element(page.getByRole('button', { name: '拍照识别' })).toBeVisible()
  await scan('B07')
  expect(await scanned).toBe('B07')
  expect(happened).toEqual([])
})

test('a native shell gives codes as text or bytes, and gets files as base64', async () => {
  let broadcast: (extras: ScanExtras) => void = () => {}
  const printed: string[] = []
  const opened: string[] = []
  const shell = phoneHost({
    onScanEngine: receive => (broadcast = receive),
    managerPrint: async pdf => void printed.push(pdf),
    openUrl: url => opened.push(url),
  } as Partial<FactoryHost> as FactoryHost)
  shell.onScanEngine(code => note(code) > 0)
  broadcast({ barcodeData: 'A01' })
  broadcast({ barocode: [...new TextEncoder().encode('物料')] })
  broadcast({ barocode: [0xff, 0xbf, 0xbf, 0xbf, 0xbf, 0xbf] })
  expect(happened).toEqual(['A01', '物料'])
  await shell.printPdf!(new Blob(['%PDF'], { type: 'application/pdf' }))
  expect(printed.map(atob)).toEqual(['%PDF'])
  expect(['javascript:alert(1)', 'https://example.com/a'].map(shell.openUrl)).toEqual([false, true])
  expect(opened).toEqual(['https://example.com/a'])
})
