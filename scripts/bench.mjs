// Measures the built app on an old handheld with a slow connection, and prints each figure with its limit.
import { measureFirstChart } from './bench/firstChart.mjs'
import { measureLongForms } from './bench/longForms.mjs'
import { measureScans } from './bench/scans.mjs'
import { installBrowser } from './install.mjs'
import { serveToBrowser } from './serve.mjs'
import { touch } from './touch.mjs'

/**
 * This call installs the packages before it builds the app. Playwright, and browser.mjs which
 * imports it, can therefore only be loaded dynamically and after this line.
 */
const server = await serveToBrowser()
await installBrowser()
const { chromium } = await import('playwright')
const { browserPath } = await import('./browser.mjs')
const address = server.resolvedUrls.local[0]
const browser = await chromium.launch({ executablePath: browserPath() })
/**
 * Grows with each figure above its limit and decides the exit status at the end. Figures printed
 * with console.log alone have no limit and don't count.
 */
let exceededCount = 0

function report(label, measured, limit, unit) {
  // The rounded figure is compared, so that the mark agrees with the printed number: with a limit
  // of 150, a time of 150.4 passes and 150.5 fails.
  const figure = Math.round(measured)
  if (figure > limit) exceededCount += 1
  console.log(`${figure > limit ? '✗' : '✓'} ${label}: ${figure} ${unit} (at most ${limit})`)
}

/** Sets a performance mark when the sign-in form is usable. */
function watchSignIn() {
  // Runs as an init script, before the document has any content, so it has to watch the whole
  // document. It disconnects at the first match, which leaves a single mark for signInCost to
  // read.
  const observer = new MutationObserver(() => {
    if (!document.querySelector('.login-form button')) return
    observer.disconnect()
    performance.mark('sign-in')
  })
  observer.observe(document, { childList: true, subtree: true })
}

/** Time until the sign-in form is usable, with the number and the size of the files that were loaded. */
const signInCost = page =>
  page.evaluate(() => {
    const [{ startTime: time }] = performance.getEntriesByName('sign-in')
    // Files that end after the mark, such as those loaded ahead for later screens, don't delay the
    // sign-in and are left out.
    const code = performance.getEntriesByType('resource').filter(file => /\.(js|css)$/.test(file.name) && file.responseEnd < time)
    return { time, files: code.length, size: code.reduce((sum, file) => sum + file.transferSize, 0) / 1000 }
  })

/** Caches the replies to all calls, so that later visits measure only the app itself. */
function keepReplies() {
  const ask = window.fetch
  const replies = new Map()
  window.fetch = async (url, init) => {
    // The body is part of the key, because calls to one URL may differ only in it, as the pages of
    // a list do.
    const call = `${url} ${init?.body}`
    if (!replies.has(call)) {
      const answer = await ask(url, init)
      // Stored as text and status, since the body of a Response can be read only once. Each call
      // gets a new Response made from them.
      replies.set(call, [await answer.text(), { status: answer.status }])
    }
    return new Response(...replies.get(call))
  }
}

/**
 * Latency is in milliseconds and throughput in bytes per second, hence the division of bits by 8:
 * 1,600,000 bits are 200,000 bytes.
 */
const mobile = { latency: 150, downloadThroughput: 1_600_000 / 8, uploadThroughput: 750_000 / 8 }
/** Connection on which only the round trips to the server take time, so that they can be counted. */
const farAway = { latency: 1000, downloadThroughput: -1, uploadThroughput: -1 }

/** Opens the app on a slow phone, without the launch screens. Counts the loaded scripts and styles and their compressed bytes. */
async function phone({ slowdown = 4, line = mobile, keepsReplies = true } = {}) {
  // Service workers are blocked because they could answer requests themselves, past the slow
  // connection and the counts below.
  const context = await browser.newContext({
    hasTouch: true,
    isMobile: true,
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    serviceWorkers: 'block',
  })
  // Init scripts run before the scripts of the page on every navigation, so they must be added
  // before goto.
  await context.addInitScript(watchSignIn)
  await context.addInitScript(() => localStorage.setItem('launchFlag', 'true'))
  if (keepsReplies) await context.addInitScript(keepReplies)
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
  await devtools.send('Network.enable')
  await devtools.send('Network.emulateNetworkConditions', { offline: false, ...line })
  // The type of a file is known when its response arrives, its size only when loading ends. The
  // request id connects the two events.
  const code = new Set()
  const loaded = { files: 0, bytes: 0 }
  devtools.on('Network.responseReceived', ({ requestId, type }) => /Script|Stylesheet/.test(type) && code.add(requestId))
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (!code.has(requestId)) return
    loaded.files += 1
    loaded.bytes += encodedDataLength
  })
  await page.goto(address)
  await page.getByRole('button', { name: '登录' }).waitFor()
  await page.waitForLoadState('networkidle')
  // The listeners keep changing `loaded` after the return. Callers that want the share of one step
  // copy it first and subtract.
  return { page, loaded }
}

/**
 * Time from a tap until the browser has drawn the screen with its data. Measured in the page, to exclude the time of the test
 * tool.
 */
const openingTime = link =>
  link.evaluate(async element => {
    const frame = () => new Promise(resolve => requestAnimationFrame(resolve))
    const visiblePage = () => document.querySelector('.page:not([style*=none])')
    // Must be read before the click, since the loop below recognises the new screen by its being
    // another element. Pages hidden by an inline style stay in the document and are skipped.
    const previousPage = visiblePage()
    const start = performance.now()
    element.click()
    while (visiblePage() === previousPage || visiblePage().querySelector('.page-wait, .van-loading')) await frame()
    // A message is handled once the frame is drawn.
    const { port1, port2 } = new MessageChannel()
    await new Promise(resolve => {
      port1.addEventListener('message', resolve)
      // A port with a listener added by addEventListener delivers nothing until it is started.
      // Without this line the promise would never resolve.
      port1.start()
      port2.postMessage('')
    })
    return performance.now() - start
  })

/** Longest time from typing a key into a field until the browser has drawn it. */
const typingTime = field =>
  field.evaluate(async input => {
    let longest = 0
    input.focus()
    for (const text of ['1', '12', '123', '12', '1', '']) {
      // The pause keeps work left over from one key out of the time of the next.
      await new Promise(resolve => setTimeout(resolve, 100))
      const start = performance.now()
      input.value = text
      // Setting the value from a script fires no event, so the app learns of the new text only
      // through this one.
      input.dispatchEvent(new InputEvent('input', { bubbles: true }))
      await new Promise(resolve => requestAnimationFrame(resolve))
      const { port1, port2 } = new MessageChannel()
      await new Promise(resolve => {
        port1.addEventListener('message', resolve)
        port1.start()
        port2.postMessage('')
      })
      longest = Math.max(longest, performance.now() - start)
    }
    return longest
  })

/** Longest time between two frames while the page scrolls as after a strong flick. */
const longestFrame = page =>
  page.evaluate(async () => {
    // An element inside a hidden page has no offsetParent, so this finds the content of the page
    // on display.
    const content = [...document.querySelectorAll('.page-content')].find(element => element.offsetParent)
    let longest = 0
    // Lets the work of opening the page end, so that only scrolling is measured.
    await new Promise(resolve => setTimeout(resolve, 1000))
    let last = performance.now()
    for (let step = 0; step < 300; step++) {
      content.scrollTop += 120
      await new Promise(resolve => requestAnimationFrame(resolve))
      const now = performance.now()
      longest = Math.max(longest, now - last)
      last = now
    }
    return longest
  })

/**
 * Scrolls to the end of a paged list at reading speed. Returns how many pages were requested only when the end was already
 * visible.
 */
const latePages = page =>
  page.evaluate(async () => {
    const content = [...document.querySelectorAll('.page-content')].find(element => element.offsetParent)
    const foot = content.querySelector('.list-footer')
    const isEndSeen = () => foot.getBoundingClientRect().top < content.getBoundingClientRect().bottom
    const ask = window.fetch
    let [requestCount, lateCount] = [0, 0]
    window.fetch = (...call) => {
      requestCount += 1
      // Evaluated at the moment of the request: it adds 1 if the footer has already risen above
      // the lower edge of the content, otherwise 0.
      lateCount += Number(isEndSeen())
      return ask(...call)
    }
    while (!foot.textContent.includes('没有更多了')) {
      // At 60 frames a second this makes 900 pixels a second.
      content.scrollTop += 15
      await new Promise(resolve => requestAnimationFrame(resolve))
    }
    window.fetch = ask
    // A list that arrives in one piece would return 0 and pass without having tested anything.
    if (requestCount < 2) throw new Error('The list did not come in pages.')
    return lateCount
  })

/**
 * Leaves the button to the caller, because the first phone measures the tap on it.
 */
async function enterAccount(page) {
  await page.getByPlaceholder('请输入您的帐号').fill('standard')
  await page.getByPlaceholder('请输入您的密码').fill('Factory-2026!')
}

try {
  const { page: distant } = await phone({ slowdown: 1, line: farAway })
  // Each round trip takes 1000 ms here and the processor isn't slowed, so the whole seconds are
  // the round trips: 3400 ms gives 3.
  report('Round trips until the sign-in can be used', Math.floor((await signInCost(distant)).time / farAway.latency), 3, '')
  await distant.close()

  const { page, loaded } = await phone()
  const signIn = await signInCost(page)
  report('Files of code and styles until then', signIn.files, 8, '')
  report('Their size', signIn.size, 80, 'KB')
  console.log(`  This takes ${Math.round(signIn.time)} ms`)

  await enterAccount(page)
  const toMenu = await openingTime(page.getByRole('button', { name: '登录' }))
  console.log(`  From there to the menu: ${Math.round(toMenu)} ms`)
  // Sorts its argument in place. Of the five later visits it takes the one at index 2, so a single
  // slow visit has no effect.
  const median = figures => figures.sort((a, b) => a - b)[Math.floor(figures.length / 2)]
  const openings = []
  const measureScreen = async (name, link) => {
    await link.waitFor()
    await page.waitForLoadState('networkidle')
    // A copy, since `loaded` goes on counting. Waiting for the network first keeps files still
    // under way from being charged to this screen.
    const loadedBefore = { ...loaded }
    const times = []
    for (let visit = 0; visit < 6; visit++) {
      times.push(await openingTime(link))
      await page.waitForLoadState('networkidle')
      await page.goBack()
      await link.waitFor()
    }
    // The first visit loads the code and the replies, which are cached for the next ones.
    const [first, ...later] = times
    const files = loaded.files - loadedBefore.files
    openings.push({ name, files, size: (loaded.bytes - loadedBefore.bytes) / 1000, first, later: median(later) })
  }
  await measureScreen('消息', page.getByRole('button', { name: '消息' }))
  // Files shared by several screens count for the one visited first, so the order of the names
  // affects the figures.
  for (const name of ['库存移动', '库存查询', '库存盘点', '销售出库', '扫码出库'])
    await measureScreen(name, page.locator('.task-list').getByRole('button', { name }))
  await touch(page.getByRole('tab', { name: '审批' }))
  for (const name of ['待审批', '已审批', '我发起的', '抄送我的'])
    await measureScreen(name, page.locator('.approval-card').getByRole('button', { name }))
  for (const { name, files, size, first, later } of openings)
    console.log(`  ${name}: ${files} files, ${Math.round(size)} KB, ${Math.round(first)} ms, then ${Math.round(later)} ms`)
  const most = figure => Math.max(...openings.map(opening => opening[figure]))
  report('Files that the first visit to a screen brings', most('files'), 8, '')
  report('Their size', most('size'), 60, 'KB')
  report('From tap to drawn screen on later visits', most('later'), 150, 'ms')

  await touch(page.getByRole('tab', { name: '业务' }))
  const chart = await measureFirstChart(page.locator('.task-list').getByRole('button', { name: '仓储看板' }))
  console.log(
    `  The first chart: ${chart.files} files, ${Math.round(chart.size)} KB, drawn ${Math.round(chart.time)} ms after the tap on its screen`,
  )
  // measureLongForms starts from the menu.
  await page.goBack()
  const forms = await measureLongForms(page)
  for (const { name, lines, first, longest, all } of forms)
    console.log(
      `  ${name}, ${lines} lines: the first after ${first.toFixed()} ms, all after ${all.toFixed()} ms, ${longest.toFixed()} ms a frame`,
    )
  const slowest = lines => Math.max(...forms.filter(form => form.lines === lines).map(({ first }) => first))
  // The limit is relative, to show whether the first line waits for the rest: if the slowest form
  // needs 200 ms with 10 lines, it may need 250 ms with 200.
  report('The first of 200 lines', slowest(200), Math.round(slowest(10) * 1.25), 'ms')
  report('Longest frame while the others follow', Math.max(...forms.map(({ longest }) => longest)), 50, 'ms')

  const messages = Array.from({ length: 2000 }, (_, id) => ({
    id: String(id),
    title: `第 ${id} 条消息`,
    type: '1',
    text: '请安排收货',
  }))
  await page.evaluate(list => {
    // Replaces the cached replies and the lengthened documents altogether: from here on every call
    // gets messages.
    window.fetch = async (_url, { body }) => {
      const { pageNo, pageSize } = JSON.parse(body)
      await new Promise(resolve => setTimeout(resolve, 300))
      // Page 2 with a size of 10 holds the rows 10 to 19. The total of 100 ends the paged list
      // early, while the unpaged reply brings all 2000 rows at once.
      const rows = window.isUnpaged ? list : list.slice((pageNo - 1) * pageSize, pageNo * pageSize)
      return new Response(JSON.stringify({ code: 200, data: { list: rows, total: window.isUnpaged ? list.length : 100 } }))
    }
  }, messages)
  await touch(page.getByRole('button', { name: '消息' }))
  await page.getByText('第 9 条消息').waitFor()
  report('Pages of a list asked for only when its end is in sight', await latePages(page), 0, '')
  await page.goBack()

  // The replaced fetch reads this flag at each call, so opening the list again is enough to get it
  // in one piece.
  await page.evaluate(() => (window.isUnpaged = true))
  await touch(page.getByRole('button', { name: '消息' }))
  // The last row only has to be in the document, which shows that the list is complete before it
  // scrolls.
  await page.getByText('第 1999 条消息').waitFor({ state: 'attached' })
  report('Longest frame while a list of 2,000 rows scrolls', await longestFrame(page), 50, 'ms')

  const moveDetailList = Array.from({ length: 200 }, (_, id) => ({
    id: String(id),
    itemCode: `M-${id}`,
    itemName: '深沟球轴承',
    itemSpec: '6204-2RS',
    availableQuantity: 500,
    moveQuantity: 5,
  }))
  await page.evaluate(lines => {
    const move = { id: '1', moveNo: 'YD1', status: 'newing', moveDetailList: lines }
    const answers = { getStockMoveList: { list: [move], total: 1 }, 'query-stock-move': move }
    // Answers by the last part of the path. Other calls succeed with null as their data.
    window.fetch = async url => new Response(JSON.stringify({ code: 200, data: answers[url.split('/').pop()] ?? null }))
  }, moveDetailList)
  await page.goBack()
  await touch(page.getByRole('tab', { name: '业务' }))
  await touch(page.getByRole('button', { name: '库存移动' }))
  await touch(page.getByText('YD1'))
  await page.getByText('M-199').waitFor({ state: 'attached' })
  // Takes the field at index 100, in the middle of the form.
  report('A key typed in a form of 200 lines', await typingTime(page.getByLabel('移动数量').nth(100)), 50, 'ms')

  // Replies aren't kept here, so equal calls of successive scans go to the backend each time.
  const { page: scanning } = await phone({ keepsReplies: false })
  await enterAccount(scanning)
  await touch(scanning.getByRole('button', { name: '登录' }))
  const { last, longest } = await measureScans(scanning)
  report('From the last of 8 quick scans to its batch on the screen', last, 1000, 'ms')
  report('Longest frame meanwhile', longest, 50, 'ms')
} finally {
  // Also runs when a measurement throws. The error then ends the script before the exit below.
  await browser.close()
  await server.close()
}
process.exit(exceededCount ? 1 : 0)
