/*
 * Runs small pages in a real browser and checks where a scanned code ends up: with a page, a
 * popup, the camera's caller, in a field or nowhere. A scanner is imitated by keystrokes, which
 * differ from typing only in the pace of their time stamps. Pages, popup, form and button write to
 * the shared `events`, and messages to the user go to `warnings`, so a test compares these lists
 * with what it expects. Before each test the list page is opened anew and `events` emptied.
 */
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

/**
 * Emptied in place between tests, since all the handlers below hold on to this one array.
 */
const events: string[] = []
const fieldText = ref('')
const popupOpen = ref(false)
const note = (text: string) => events.push(text)

/**
 * With a single text field, Enter submits the form even without a submit button. The button is
 * outside the form, so 'sent' and 'tapped' tell which of the two an Enter has reached.
 */
const form = () => [
  h('form', { onSubmit: (event: Event) => (event.preventDefault(), note('sent')) }, [
    h('input', {
      'aria-label': 'amount',
      value: fieldText.value,
      onInput: (event: InputEvent) => (fieldText.value = (event.target as HTMLInputElement).value),
    }),
  ]),
  h('button', { onClick: () => note('tapped') }, 'save'),
]
const Sheet = defineComponent(() => {
  usePdaScan(code => note(`popup ${code}`))
  return () => 'sheet'
})
const ListPage = defineComponent(() => {
  let seen = ''
  // The watcher runs in Vue's next flush, not at once, so `seen` lags behind the field. The code
  // must be delivered after that flush, or the event gets the suffix and the comparison in the
  // test fails.
  watch(fieldText, text => (seen = text))
  usePdaScan(code => note(`list ${code}${seen === fieldText.value ? '' : ', before the field was seen without it'}`))
  return () => h(PageFrame, { title: 'list' }, () => [form(), h(Popup, { show: popupOpen.value }, () => h(Sheet))])
})
const PageAbove = defineComponent(() => {
  usePdaScan(code => note(`above ${code}`))
  return () => h(PageFrame, { title: 'above' })
})
/** Whether the slow page has loaded what it needs to accept codes. */
const isReady = ref(false)
/**
 * A component of its own, so that the page can be visible for a while before anything on it
 * accepts codes.
 */
const Lines = defineComponent(() => {
  usePdaScan(code => note(`late ${code}`))
  return () => 'lines'
})
const SlowPage = defineComponent(() => () => h(PageFrame, { title: 'late' }, () => isReady.value && h(Lines)))
/**
 * Replaced when the slow folder begins to load; called before that, it does nothing. It lets a
 * test scan while the page is still on its way.
 */
let giveTable = () => {}
const quantity = h('input', { 'aria-label': 'quantity', inputmode: 'decimal' })
const PlainPage = defineComponent(() => () => h(PageFrame, { title: 'plain' }, () => [form(), quantity]))

// Real keys with a clock of their own, since their pace must not depend on how busy the machine is.
let pace = 0
let clock = 0
/**
 * An event keeps the time of its first reading, however often it is read. At a pace of 5, three
 * new events get 5, 10 and 15.
 */
const times = new WeakMap<Event, number>()
vi.spyOn(Event.prototype, 'timeStamp', 'get').mockImplementation(function timeStamp(this: Event) {
  if (!times.has(this)) times.set(this, (clock += pace))
  return times.get(this)!
})
function keys(text: string, time: number) {
  // Half a second of silence keeps these keys from counting as the continuation of earlier ones.
  clock += 500
  pace = time
  return userEvent.keyboard(text)
}
const scan = (code: string) => keys(`${code}{Enter}`, 5)
const typeByHand = (text: string) => keys(text, 70)
/** One key of the scan comes late, as on a busy device. */
async function scanWithPause(start: string, rest: string) {
  await keys(start, 5)
  // Together with the pace of 5, the gap is 75, longer than between keys typed by hand. `keys` is
  // not used for the rest, as it would add another 500.
  clock += 70
  await userEvent.keyboard(`${rest}{Enter}`)
}
const pause = (time: number) => new Promise(resolve => setTimeout(resolve, time))
const field = page.getByLabelText('amount')
/** Stops the clock: the short time in which a page may begin to accept codes must not pass because the machine is busy. */
function standStill() {
  const now = performance.now()
  const clocks = vi.spyOn(performance, 'now').mockReturnValue(now)
  // Restores the clock even if the test fails; the returned mock lets a test do so earlier.
  onTestFinished(() => clocks.mockRestore())
  return clocks
}
// Messages are recorded at once, since they may be gone when the test looks for them.
const warnings: string[] = []
watch(
  () => popup.popup_list.length,
  () => warnings.push(...popup.popup_list.splice(0).map(({ content }) => content)),
  { flush: 'sync' },
)

beforeAll(async () => {
  const screens = {
    list: screen(async () => ({ default: ListPage })),
    above: screen(async () => ({ default: PageAbove })),
    plain: screen(async () => ({ default: PlainPage })),
  }
  // The folder knows only `late`, so opening `/pages/slow/missing` fails once the table has come.
  const table = { default: { late: screen(async () => ({ default: SlowPage })) } }
  setScreenFolders({
    '/pages/test': async () => ({ default: screens }),
    '/pages/slow': () => new Promise(resolve => (giveTable = () => resolve(table))),
  })
  await startPages({ tabs: [], first: '/pages/test/plain' })
  createApp({ render: () => [h(PageStack), h(NoticeHost)] }).mount(document.body.appendChild(document.createElement('div')))
})

beforeEach(async () => {
  fieldText.value = ''
  popupOpen.value = false
  await restartAt('/pages/test/list')
  await expect.element(page.getByRole('heading', { name: 'list' })).toBeVisible()
  await pause(200)
  // Comes last, so that anything noted late by the previous test or during the opening is dropped
  // too.
  events.splice(0)
})

test('a scan does not change the focused field, while typed text stays', async () => {
  await field.click()
  await typeByHand('12')
  await scan('KZR-0001')
  await expect.poll(() => events).toEqual(['list KZR-0001'])
  // The characters of the scan are gone, but the 12 typed before it is still there, and typing
  // goes on behind it.
  expect(fieldText.value).toBe('12')
  await typeByHand('.5')
  await expect.element(field).toHaveValue('12.5')
  await typeByHand('{Enter}')
  // The one 'sent' stems from the Enter typed by hand; that of the scan before has submitted
  // nothing.
  expect(events).toEqual(['list KZR-0001', 'sent'])
  await scanWithPause('W10', '1-A-01&3')
  await expect.poll(() => events).toEqual(['list KZR-0001', 'sent', 'list W101-A-01&3'])
  await expect.element(field).toHaveValue('12.5')
})

test('where no page accepts codes they stay as text, but the Enter of the scanner neither submits nor taps anything', async () => {
  await restartAt('/pages/test/plain')
  await field.click()
  await scan('KZR-0001')
  await expect.element(field).toHaveValue('KZR-0001')
  await page.getByLabelText('quantity').click()
  await typeByHand('12')
  await scan('KZR-0001')
  // Unlike the text field, this one for decimal numbers does not keep the code.
  await expect.element(page.getByLabelText('quantity')).toHaveValue('12')
  await page.getByRole('button', { name: 'save' }).click()
  // The button has the focus after the click, and both the space within this code and the Enter
  // behind it would normally tap it.
  await scan('KZR 01')
  expect(events).toEqual(['tapped'])
  await typeByHand('{Enter}')
  expect(events).toEqual(['tapped', 'tapped'])
})

test('no scan answers an open question or taps a button, even if it ends with two Enters', async () => {
  await restartAt('/pages/test/plain')
  await page.getByRole('button', { name: 'save' }).click()
  await scan('KZR-0001{Enter}')
  expect(events).toEqual(['tapped'])
  void askUser('Again?').then(agreed => note(`agreed ${agreed}`))
  // The scan must not begin before the dialog has the focus, or its Enter keys would not reach the
  // question and the test would prove nothing.
  await expect.element(page.getByRole('dialog')).toHaveFocus()
  await scan('KZR-0001{Enter}')
  // There is no event to wait for, so a wrong answer gets some time to show up.
  await pause(50)
  expect(events).toEqual(['tapped'])
  await page.getByRole('button', { name: '取消' }).click()
  await expect.poll(() => events).toEqual(['tapped', 'agreed false'])
})

test('a code goes to the open popup, else to the page that is shown', async () => {
  await scan('A01')
  // Codes arrive with a delay: this one should be delivered before the popup changes who receives
  // it.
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
  await expect.poll(() => events).toEqual(['list A01', 'popup A02', 'list A03', 'above A04', 'list A05'])
})

test('a code that is scanned while a page opens is delivered to that page only', async () => {
  // Each look takes the messages out, so a message counts for one check only and has to come
  // alone.
  const isTold = (text: string) => expect.poll(() => warnings.splice(0)).toEqual([text])
  const rescanMessage = '刚才的条码未生效，请重新扫描'
  warnings.splice(0)
  const clocks = standStill()
  void openAbove('/pages/slow/late')
  await scan('A01')
  giveTable()
  await expect.element(page.getByRole('heading', { name: 'late' })).toBeVisible()
  await scan('A02')
  // Real time passes although `performance.now` stands still. Both codes must be held back, not
  // given to the list page below.
  await pause(300)
  expect(events).toEqual([])
  isReady.value = true
  await expect.poll(() => events).toEqual(['late A01', 'late A02'])
  // The plain page never accepts codes, so time has to run again before the user is told that
  // scanning is not possible.
  clocks.mockRestore()

  void openAbove('/pages/test/plain')
  await scan('A03')
  await isTold('当前不能扫码')

  await restartAt('/pages/test/list')
  // Opening fails and the list stays in view, yet it must not get A04, which was meant for another
  // page. A05, scanned afterwards, is delivered to it.
  void openAbove('/pages/slow/missing')
  await scan('A04')
  giveTable()
  await isTold(rescanMessage)
  await scan('A05')
  await expect.poll(() => events).toEqual(['late A01', 'late A02', 'list A05'])

  // A code is not delivered either to the page to which the user goes back.
  isReady.value = false
  standStill()
  void openAbove('/pages/slow/late')
  giveTable()
  await expect.element(page.getByRole('heading', { name: 'late' })).toBeVisible()
  await scan('A06')
  history.back()
  await isTold(rescanMessage)
  await scan('A07')
  // The first three events are A01, A02 and A05 from above. Only A07 follows, so A06 has reached
  // no page.
  await expect.poll(() => events.slice(3)).toEqual(['list A07'])
})

test.each([
  ['any label: the one in the middle', undefined, 'SM&物料=M-2041&batch=B20260711'],
  ['bar codes only', ['code_128'], 'KZR0001234'],
])('without a live camera a photo is read, %s', async (_, formats, expected) => {
  // Not awaited yet, since the result comes only after the photo is uploaded. Both cases use the
  // same photo, and the formats decide which of its codes is read.
  const code = scanCode(formats)
  await expect.element(page.getByRole('button', { name: '拍照识别' })).toBeVisible()
  await userEvent.upload(
    page.getByLabelText('条码照片'),
    new File([await (await fetch(photo)).blob()], 'label.jpg', { type: 'image/jpeg' }),
  )
  expect(await code).toBe(expected)
  expect(document.querySelector('.camera-scan')).toBeNull()
})

test('the camera closes by the back key, when another page opens and after a scan with the scan key', async () => {
  // The order matters: the first round leaves the other page open, and the second goes back while
  // the camera is above it. That page is still shown afterwards, so going back has closed just the
  // camera.
  for (const close of [() => openAbove('/pages/test/above'), () => history.back()]) {
    const result = scanCode()
    await expect.element(page.getByRole('button', { name: '拍照识别' })).toBeVisible()
    void close()
    expect(await result).toBeUndefined()
  }
  await expect.element(page.getByRole('heading', { name: 'above' })).toBeVisible()
  const scanResult = scanCode()
  await expect.element(page.getByRole('button', { name: '拍照识别' })).toBeVisible()
  await scan('B07')
  expect(await scanResult).toBe('B07')
  // The page below accepts codes as well, but the scan went to the caller of the camera alone.
  expect(events).toEqual([])
})

test('a native shell sends codes as text or bytes, and gets files as base64', async () => {
  let broadcast: (extras: ScanExtras) => void = () => {}
  const printed: string[] = []
  const opened: string[] = []
  const shell = phoneHost({
    onScanEngine: receive => (broadcast = receive),
    managerPrint: async pdf => void printed.push(pdf),
    openUrl: url => opened.push(url),
  } as Partial<FactoryHost> as FactoryHost)
  // `note` returns the new length of the list, so this handler returns true for each code.
  shell.onScanEngine(code => note(code) > 0)
  broadcast({ barcodeData: 'A01' })
  broadcast({ barocode: [...new TextEncoder().encode('物料')] })
  // The byte 0xff never occurs in UTF-8, so this is not readable text, and no event is expected
  // for it.
  broadcast({ barocode: [0xff, 0xbf, 0xbf, 0xbf, 0xbf, 0xbf] })
  expect(events).toEqual(['A01', '物料'])
  await shell.printPdf!(new Blob(['%PDF'], { type: 'application/pdf' }))
  expect(printed.map(atob)).toEqual(['%PDF'])
  // `map` calls `openUrl` detached from its object, so it has to work without `this`. The address
  // that is not a web address gives false and does not reach the shell.
  expect(['javascript:alert(1)', 'https://example.com/a'].map(shell.openUrl)).toEqual([false, true])
  expect(opened).toEqual(['https://example.com/a'])
})
