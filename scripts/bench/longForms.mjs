import { touch } from '../touch.mjs'

/** Forms with lines: their name in the menu, the call that returns the lines, and the field that contains them. */
const forms = [
  { name: '库存移动', call: 'query-stock-move', field: 'moveDetailList' },
  { name: '销售出库', call: 'query-work-info', field: 'stockOutWorkDetailVoList' },
  { name: '采购入库', call: 'get-stock-in-pending-work' },
  { name: '库存盘点', call: 'queryInventoryById', field: 'detailList' },
]

/**
 * Extends documents to `window.lineCount` lines by repeating the lines of the backend. Each document is extended once, on the
 * first visit, which is not measured.
 */
function lengthenDocuments(formCalls) {
  const ask = window.fetch
  const documents = new Map()
  async function lengthen(answer, field) {
    const reply = await answer.json()
    const lines = field ? reply.data[field] : reply.data
    const longer = Array.from({ length: window.lineCount }, (_, at) => {
      const id = String(at)
      return { ...lines[at % lines.length], id, stockInDetailId: id }
    })
    return new Blob([JSON.stringify({ ...reply, data: field ? { ...reply.data, [field]: longer } : longer })])
  }
  window.fetch = async (url, init) => {
    const answer = await ask(url, init)
    const form = formCalls.find(({ call }) => new URL(url, location.href).pathname.endsWith(call))
    if (!form) return answer
    const document = `${window.lineCount} ${url} ${init?.body}`
    if (!documents.has(document)) documents.set(document, await lengthen(answer, form.field))
    return new Response(documents.get(document))
  }
}

/** Opens a form. Returns the time until the first lines are drawn, the time until all are, and the longest frame in between. */
const openForm = row =>
  row.evaluate(async element => {
    const frame = () => new Promise(resolve => requestAnimationFrame(resolve))
    const cards = () => document.querySelectorAll('.page:not([style*=none]) fieldset .record-card').length
    const start = performance.now()
    element.click()
    while (!cards()) await frame()
    // A message is handled once the frame is drawn.
    const { port1, port2 } = new MessageChannel()
    await new Promise(resolve => {
      port1.addEventListener('message', resolve)
      port1.start()
      port2.postMessage('')
    })
    const first = performance.now() - start
    let longest = 0
    let last = await frame()
    // The last lines may still take time in the frames that follow.
    for (let extraFrames = 0; extraFrames < 10; extraFrames += Number(cards() >= window.lineCount)) {
      const now = await frame()
      longest = Math.max(longest, now - last)
      last = now
    }
    return { first, longest, all: performance.now() - start }
  })

const median = figures => figures.sort((a, b) => a - b)[Math.floor(figures.length / 2)]

/**
 * Opens documents of several lengths from the menu. Returns for each form and length, in milliseconds: the time until the first
 * lines are drawn, the time until all are, and the longest frame in between.
 */
export async function measureLongForms(page, lengths = [10, 50, 200], visits = 5) {
  await page.evaluate(lengthenDocuments, forms)
  const figures = []
  for (const { name } of forms) {
    await touch(page.locator('.task-list').getByRole('button', { name }))
    const row = page.locator('.page:not([style*=none]) .record-card article').first()
    for (const lines of lengths) {
      await page.evaluate(count => (window.lineCount = count), lines)
      const times = []
      // The first visit loads the code.
      for (let visit = 0; visit <= visits; visit++) {
        await row.waitFor()
        await page.waitForLoadState('networkidle')
        // Collects garbage first, so that the previous documents do not affect the time.
        await page.requestGC()
        times.push(await openForm(row))
        await page.goBack()
      }
      const middle = figure => median(times.slice(1).map(time => time[figure]))
      figures.push({ name, lines, first: middle('first'), longest: middle('longest'), all: middle('all') })
    }
    await row.waitFor()
    await page.goBack()
  }
  return figures
}
