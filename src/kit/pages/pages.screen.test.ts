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

const chosen = pageLink<{ again?: string }, unknown>('./form', 'chosen')
const happened: string[] = []
const result = ref<unknown>('nothing yet')

/** A page with a button for each thing that is tried on it. */
const load =
  (title: string, actions: (page: ReturnType<typeof usePage<{ again?: string }, unknown>>) => Record<string, () => unknown>) =>
  async () => ({
    default: defineComponent(() => {
      const here = usePage(chosen)
      const taps = actions(here)
      onUnmounted(() => happened.push(`${title} gone`))
      return () =>
        h(PageFrame, { title }, () => [
          h('p', JSON.stringify(here.query)),
          h('input', { 'aria-label': 'typed' }),
          Object.keys(taps).map(name => h('button', { onClick: taps[name] }, name)),
          h('div', { style: 'height: 3000px' }),
        ])
    }),
  })

const list = load('list', ({ openPage, ask }) => ({
  open: () => openPage('./form', { no: '0', text: '{"a":1}', item: { name: '50%&#+"号"' }, lines: [1], none: null }),
  choose: async () => (result.value = await ask(chosen, {})),
  missing: () => openPage('./nowhere'),
  broken: () => openPage('./broken'),
  elsewhere: () => openPage('/pages/elsewhere/index'),
}))
const form = load('form', ({ answer, leaveWith, ask, openPage, replacePage }) => {
  const open = ref(false)
  useBackLayer(
    () => open.value,
    () => {
      open.value = false
      happened.push('popup closed')
    },
  )
  return {
    answer: () => answer({ id: 7 }),
    save: () => leaveWith('保存成功！', { answer: 'saved', delay: 200 }),
    popup: () => (open.value = true),
    again: () => replacePage('./form', { again: 1 }),
    deeper: () => ask(chosen, {}, './list'),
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
  await startPages({ tabs: ['/pages/test/home'], first: '/pages/test/home' })
  const app = createApp({ render: () => [h(PageStack), h(NoticeHost)] })
  app.config.errorHandler = () => {}
  app.mount(root)
})

beforeEach(async () => {
  await restartAt('/pages/test/home')
  await tap('start')
  await shows('list')
  happened.splice(0)
  result.value = 'nothing yet'
})

test('records, lists and texts arrive on the next page as they were', async () => {
  await tap('open')
  await shows('form')
  const query = { no: '0', text: '{"a":1}', item: { name: '50%&#+"号"' }, lines: [1] }
  await expect.element(page.getByText(JSON.stringify(query))).toBeVisible()
})

test('a page below keeps what was typed and where it was scrolled', async () => {
  await page.getByRole('textbox').fill('12.5')
  const content = [...document.querySelectorAll('main')].find(main => main.offsetParent)!
  const open = button('open').element() as HTMLElement
  content.scrollTop = 700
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
  if (action === 'again') {
    await message('{"again":"1"}')
    await tap('answer')
  }
  await shows('list')
  await expect.poll(() => result.value).toEqual(expected)
})

test('an event reaches every page below that waits for it', async () => {
  await tap('choose')
  await shows('form')
  await tap('deeper')
  await shows('list')
  await tap('open')
  await shows('form')
  await tap('two')
  await shows('form')
  phoneBack()
  await shows('list')
  await expect.poll(() => result.value).toBe('from above')
})

test('two taps open one page, and a saved page takes no second step back', async () => {
  const open = button('open').element() as HTMLElement
  open.click()
  open.click()
  await shows('form')
  press(button('save'))
  phoneBack()
  await shows('list')
  await pause(400)
  await shows('list')
})

test('a page that is being left takes none of the pages with it that were opened anew meanwhile', async () => {
  await openAbove('/pages/test/form')
  await tap('save')
  await restartAt('/pages/test/list')
  await tap('open')
  await shows('form')
  await pause(300)
  await shows('form')
})

test('the back key closes what lies on the page first', async () => {
  await tap('open')
  await tap('popup')
  phoneBack()
  await expect.poll(() => happened).toContain('popup closed')
  await shows('form')
  // Nobody presses it twice in a blink, and what comes so soon is taken for a key that bounces.
  await pause()
  phoneBack()
  await shows('list')
})

test('a question goes with the page that it is about', async () => {
  const agreed = askUser('要删除吗？')
  await message('要删除吗？')
  // Such as by a scan, or a tap before it that took long.
  await openAbove('/pages/test/form')
  expect(await agreed).toBe(false)
})

test('a missing page, a broken record, and a screen or a table that fails, leave the way back', async () => {
  await tap('missing')
  await message('暂无此页面')
  await openAbove('/pages/test/needs/item?item={"id":')
  await message('暂无数据')
  await tap('返回')
  await tap('broken')
  await message('页面出错了')
  await tap('返回')
  await shows('list')

  const fault = new TypeError('undefined is not a function')
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  onTestFinished(() => logged.mockRestore())
  loadElsewhere = () => Promise.reject(fault)
  await tap('elsewhere')
  await message('页面加载失败')
  expect(logged).toHaveBeenCalledWith(fault)
})

test('files that are late show the wait; after an update the user decides when the app starts again', async () => {
  await page.getByRole('textbox').fill('12.5')
  let fail = () => {}
  // What the browser itself says of a file that does not come.
  const noFile = '/nowhere.js'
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
  await expect.element(page.getByRole('textbox')).toHaveValue('12.5')
  network.mockRestore()
  running.remove()
})

test('a tab closes the pages above it and is as it was left', async () => {
  await tap('open')
  await tap('tab')
  await shows('home')
  expect(happened).toEqual(['list gone', 'form gone'])
})
