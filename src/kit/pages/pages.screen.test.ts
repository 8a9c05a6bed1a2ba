/*
 * Drives the page stack in a real browser, with one app mounted for all tests. Small pages turn
 * their actions into buttons; a test taps them or goes back in the history, then reads the visible
 * heading, the messages, `happened` or `result`. Before each test the stack is rebuilt as home
 * with list above it, so a test starts on list at depth 1. The mounted app, the browser's history
 * and the two records are shared, so the tests have to run one after another.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { createApp, defineComponent, h, onUnmounted, ref } from 'vue'
import { button, message, pause, press, tap } from '@/testing/phone'
import { askUser } from '../notices/dialog'
import NoticeHost from '../notices/NoticeHost.vue'
import PageFrame from './PageFrame.vue'
import PageStack from './PageStack.vue'
import { useBackLayer } from './backLayer'
import { pageLink } from './link'
import { screen, setScreenFolders, type ScreenTable } from './screens'
import { openAbove, restartAt, startPages } from './stack'
import { usePage } from './usePage'

const formLink = pageLink<{ again?: string }, unknown>('./form', 'chosen')
const happened: string[] = []
const result = ref<unknown>('nothing yet')

/** A page with a button for each action of the tests. */
const load =
  (title: string, actions: (page: ReturnType<typeof usePage<{ again?: string }, unknown>>) => Record<string, () => unknown>) =>
  async () => ({
    default: defineComponent(() => {
      const currentPage = usePage(formLink)
      const buttons = actions(currentPage)
      onUnmounted(() => happened.push(`${title} gone`))
      return () =>
        h(PageFrame, { title }, () => [
          h('p', JSON.stringify(currentPage.query)),
          h('input', { 'aria-label': 'typed' }),
          Object.keys(buttons).map(name => h('button', { onClick: buttons[name] }, name)),
          h('div', { style: 'height: 3000px' }),
        ])
    }),
  })

const list = load('list', ({ openPage, ask }) => ({
  open: () => openPage('./form', { no: '0', text: '{"a":1}', item: { name: '50%&#+"号"' }, lines: [1], none: null }),
  choose: async () => (result.value = await ask(formLink, {})),
  missing: () => openPage('./nowhere'),
  broken: () => openPage('./broken'),
  elsewhere: () => openPage('/pages/elsewhere/index'),
}))
const form = load('form', ({ answer, toastAndGoBack, ask, openPage, replacePage }) => {
  const open = ref(false)
  useBackLayer(
    () => open.value,
    () => {
      // The watcher in `useBackLayer` runs synchronously, so this assignment also removes the back
      // handler, and the next press of the back key leaves the page.
      open.value = false
      happened.push('popup closed')
    },
  )
  return {
    answer: () => answer({ id: 7 }),
    save: () => toastAndGoBack('保存成功！', { answer: 'saved', delay: 200 }),
    popup: () => (open.value = true),
    again: () => replacePage('./form', { again: 1 }),
    slow: () => replacePage('/pages/elsewhere/index'),
    // The third argument replaces only the address: a list opens, while this form still waits for
    // the event 'chosen'.
    deeper: () => ask(formLink, {}, './list'),
    two: () => answer('from above', 2),
    tab: () => openPage('/pages/test/home'),
  }
})
const home = load('home', ({ openPage }) => ({ start: () => openPage('./list') }))

async function shows(title: string) {
  await expect.element(page.getByRole('heading', { name: title, exact: true })).toBeVisible()
  expect(document.title).toBe(title)
}
const phoneBack = () => history.back()

/**
 * Read only when the folder is loaded, so a test can assign its own slow or failing loader after
 * the folders are set.
 */
let loadElsewhere: () => Promise<{ default: ScreenTable }>

beforeAll(async () => {
  setScreenFolders({
    '/pages/elsewhere': () => loadElsewhere(),
    '/pages/test': async () => ({
      default: {
        home: screen(home),
        list: screen(list),
        form: screen(form),
        'needs/item': screen(form, {}, pageLink<{ item: unknown }>('', '', { item: true })),
        broken: screen(async () => ({
          default: defineComponent((): (() => string) => {
            throw new Error('out of order')
          }),
        })),
      },
    }),
  })
  const root = document.body.appendChild(document.createElement('div'))
  // The folders must be set before this call, which otherwise tries again every three seconds
  // without end. Mounting comes after it, so the first page is already in the stack.
  await startPages({ tabs: ['/pages/test/home'], first: '/pages/test/home' })
  const app = createApp({ render: () => [h(PageStack), h(NoticeHost)] })
  app.config.errorHandler = () => {}
  app.mount(root)
})

beforeEach(async () => {
  await restartAt('/pages/test/home')
  await tap('start')
  await shows('list')
  // Emptied only now, since restarting unmounts the pages of the previous test, which add their
  // own 'gone' entries.
  happened.splice(0)
  result.value = 'nothing yet'
})

test('records, lists and texts arrive unchanged on the next page', async () => {
  await tap('open')
  await shows('form')
  // The field `none` was null and is not expected here, while '0' and '{"a":1}' must stay texts
  // although they look like a number and a record.
  const query = { no: '0', text: '{"a":1}', item: { name: '50%&#+"号"' }, lines: [1] }
  await expect.element(page.getByText(JSON.stringify(query))).toBeVisible()
})

test('a covered page keeps its input and its scroll position', async () => {
  await page.getByRole('textbox').fill('12.5')
  // Covered pages stay in the document, so there are several `main` elements; one that is not
  // displayed has no `offsetParent`.
  const content = [...document.querySelectorAll('main')].find(main => main.offsetParent)!
  const open = button('open').element() as HTMLElement
  content.scrollTop = 700
  // A click from the script does not scroll the button into view, which would change the position
  // set just before.
  open.click()
  await shows('form')
  phoneBack()
  await shows('list')
  await expect.element(page.getByRole('textbox')).toHaveValue('12.5')
  expect(content.scrollTop).toBe(700)
})

test.each([
  ['a payload', 'answer', { id: 7 }],
  ['the payload after the toast', 'save', 'saved'],
  ['nothing when the user went back', null, undefined],
  ['the payload of the page that took its place', 'again', { id: 7 }],
])('the opener gets %s', async (_, action, expected) => {
  await tap('choose')
  await shows('form')
  if (action) await tap(action)
  else phoneBack()
  // Both forms have the same title, so only the new query shows that the replacement has arrived.
  // The list keeps its pending result meanwhile, and the answer of the new form reaches it by the
  // event name.
  if (action === 'again') {
    await message('{"again":"1"}')
    await tap('answer')
  }
  await shows('list')
  // `result` starts as 'nothing yet', so undefined proves that the question was resolved and is
  // not merely still open.
  await expect.poll(() => result.value).toEqual(expected)
})

test('an event reaches every page below that waits for it', async () => {
  await tap('choose')
  await shows('form')
  await tap('deeper')
  await shows('list')
  await tap('open')
  await shows('form')
  // The stack is home, list, form, list, form. Closing two pages gives depth 5 - 1 - 2 = 2, the
  // lower form, which gets the answer at once. The list at depth 1 waits for the same event, so
  // the answer is stored there until the user goes back to it.
  await tap('two')
  await shows('form')
  phoneBack()
  await shows('list')
  await expect.poll(() => result.value).toBe('from above')
})

test('two taps open one page, and the back key does nothing on a page that is already closing', async () => {
  const open = button('open').element() as HTMLElement
  open.click()
  // The first click marks the page as moving before anything is awaited, so this one is ignored.
  open.click()
  await shows('form')
  press(button('save'))
  phoneBack()
  await shows('list')
  // Longer than the 200 ms delay of 'save'. If the back key had closed the form as well, the
  // delayed close would by now have removed the list too.
  await pause(400)
  await shows('list')
})

test('a page that is closing does not close pages that were opened meanwhile', async () => {
  await openAbove('/pages/test/form')
  await tap('save')
  await restartAt('/pages/test/list')
  await tap('open')
  await shows('form')
  // Outlasts the 200 ms of the old form. Its close then finds another page on top and stops;
  // otherwise it would close the new form, down to depth 0.
  await pause(300)
  await shows('form')
})

test('a page that loads slowly does not replace one that was opened meanwhile', async () => {
  await tap('open')
  let finish = () => {}
  const loaded = { default: { index: screen(form) } }
  loadElsewhere = () => new Promise(resolve => (finish = () => resolve(loaded)))
  await tap('slow')
  await expect.element(page.getByRole('status')).toHaveTextContent('加载中')
  await restartAt('/pages/test/list')
  // The late screen is titled 'form', so a heading that still says 'list' shows that it was
  // dropped.
  finish()
  await pause(300)
  await shows('list')
})

test('the back key first closes a popup on the page', async () => {
  await tap('open')
  await tap('popup')
  phoneBack()
  await expect.poll(() => happened).toContain('popup closed')
  await shows('form')
  // Presses in quick succession are taken for a bouncing key, so the test waits like a person.
  await pause()
  phoneBack()
  await shows('list')
})

test('a question closes when another page opens', async () => {
  const agreed = askUser('要删除吗？')
  await message('要删除吗？')
  // As after a scan, or after an earlier tap that took long.
  await openAbove('/pages/test/form')
  expect(await agreed).toBe(false)
})

test('the user can go back from a missing page, a damaged record and a screen or table that fails', async () => {
  await tap('missing')
  await message('暂无此页面')
  await openAbove('/pages/test/needs/item?item={"id":')
  await message('暂无数据')
  await tap('返回')
  await tap('broken')
  await message('页面出错了')
  await tap('返回')
  await shows('list')

  // This text matches none of the phrases for files that could not be loaded, so the general
  // message is expected and not the one about the network.
  const fault = new TypeError('undefined is not a function')
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  onTestFinished(() => logged.mockRestore())
  loadElsewhere = () => Promise.reject(fault)
  await tap('elsewhere')
  await message('页面加载失败')
  expect(logged).toHaveBeenCalledWith(fault)
})

test('slow files show the loading indicator; after an update the user decides when the app restarts', async () => {
  await page.getByRole('textbox').fill('12.5')
  let fail = () => {}
  // The error of the browser for a missing file.
  const noFile = '/nowhere.js'
  // Each load sets a new `fail`, so it has to be called after the tap that starts the load.
  loadElsewhere = () => new Promise((_, reject) => (fail = () => void import(/* @vite-ignore */ noFile).catch(reject)))
  await tap('elsewhere')
  await expect.element(page.getByRole('status')).toHaveTextContent('加载中')
  fail()
  await message('网络连接失败，请检查网络')

  const running = document.head.appendChild(document.createElement('script'))
  Object.assign(running, { type: 'module', src: '/assets/old.js' })
  const network = vi.spyOn(window, 'fetch').mockImplementation(async () => new Response('<script src="/assets/new.js">'))
  await tap('elsewhere')
  fail()
  await message('应用已更新')
  await tap('取消')
  // The typed text would be lost in a restart, so it shows that cancelling left the app running.
  await expect.element(page.getByRole('textbox')).toHaveValue('12.5')
  network.mockRestore()
  running.remove()
})

test('a tab closes the pages above it and keeps its state', async () => {
  await tap('open')
  await tap('tab')
  await shows('home')
  // Home is missing from the record because a tab stays alive beside the stack and is shown again
  // as the same instance.
  expect(happened).toEqual(['list gone', 'form gone'])
})
