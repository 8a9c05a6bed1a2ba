import { touch } from '../touch.mjs'

/** Where the menu leads to a form with lines, the call that brings them, and the field in which they come. */
const forms = [
  { name: '库存移动', call: 'query-stock-move', field: 'moveDetailList' },
  { name: '销售出库', call: 'query-work-info', field: 'stockOutWorkDetailVoList' },
  { name: '采购入库', call: 'get-stock-in-pending-work' },
  { name: '库存盘点', call: 'queryInventoryById', field: 'detailList' },
]

/**
 * Makes documents as long as `window.lineCount` says, out of the lines that the backend has. Each is made once, on the visit that
 * does not count: later its bytes come as from a server, and the page's time goes to nothing but the app.
 */
function lengthenDocuments(known) {
  const ask = window.fetch
  const made = new Map()
  async function make(answer, field) {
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
    const form = known.find(({ call }) => new URL(url, location.href).pathname.endsWith(call))
    if (!form) return answer
    const document = `${window.lineCount} ${url} ${init?.body}`
    if (!made.has(document)) made.set(document, await make(answer, form.field))
    return new Response(made.get(document))
  }
}

/** From the tap until the browser has drawn the first lines, then the longest time between two frames until all are there. */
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
    // What was drawn last takes its time in the frames that follow.
    for (let after = 0; after < 10; after += Number(cards() >= window.lineCount)) {
      const now = await frame()
      longest = Math.max(longest, now - last)
      last = now
    }
    return { first, longest, all: performance.now() - start }
  })

const median = figures => figures.sort((a, b) => a - b)[Math.floor(figures.length / 2)]

/**
 * Opens documents of several lengths on a page that shows the menu. Answers for each form and length, in milliseconds: when the
 * first lines could be seen, when all were there, and the longest frame between.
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
        // Nobody opens dozens of documents in a minute: what the last ones left behind is not what this one costs.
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
