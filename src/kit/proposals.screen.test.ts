/*
 * Mounts a small report form in a page and checks what becomes of its fields when the service's
 * figures change while the phone sleeps. `openReport` joins `useProposals`, `trackChanges`,
 * `updateUntilEdited` and `useSubmit` around one plain `service` object, which the tests alter to
 * play the colleague. The outcome is read from the page and from `sentForms`, where a submit puts
 * a copy of the form.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, reactive } from 'vue'
import { field, message, pause, sleep, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import { updateUntilEdited, useProposals } from './proposals'
import { useSubmit } from './submit'
import { trackChanges } from './trackChanges'

/** Opens the report of a task on which a colleague works, too. */
async function openReport() {
  const service = { open: 100, day: '3日', shift: '夜班', answer: () => Promise.resolve(), sentForms: [] as object[] }
  const report = defineComponent(() => {
    const form = reactive({ quantity: '', day: '', shift: '' })
    const { isTouched, markUnchanged, fillSilently } = trackChanges(() => form)
    const propose = updateUntilEdited(() => form)
    const basis = useProposals(
      async () => {
        // Read before the wait, so an answer carries the values from when it was asked for, not
        // from when it is released.
        const { open, day, shift } = service
        await service.answer()
        return { open, day, shift }
      },
      {
        isTouched,
        applyProposal({ open, day, shift }) {
          form.quantity = String(open)
          propose({ day, shift })
          markUnchanged()
        },
        updateLimits: ({ day, shift }) => fillSilently(() => propose({ day, shift })),
      },
    )
    const { run } = useSubmit(async () => service.sentForms.push({ ...form }), [basis])
    const input = (label: string, name: keyof typeof form) =>
      h('input', {
        'aria-label': label,
        value: form[name],
        onInput: (event: Event) => (form[name] = (event.target as HTMLInputElement).value),
      })
    return () => [
      h('p', `待报${basis.data?.open}`),
      input('数量', 'quantity'),
      input('日期', 'day'),
      input('班次', 'shift'),
      h('button', { onClick: () => run() }, '报工'),
    ]
  })
  await showPiece(() => h(report))
  await expect.element(page.getByText('待报100')).toBeVisible()
  return service
}

// In the last row, the typed 中班 makes the form touched, so 40 does not reach the quantity, and
// `propose` finds the shift changed and leaves the day at 3日 as well.
test.each<[string, Record<string, string>, { quantity: string; day: string; shift: string }]>([
  ['nothing', {}, { quantity: '40', day: '4日', shift: '白班' }],
  ['a quantity', { 数量: '7' }, { quantity: '7', day: '4日', shift: '白班' }],
  ['his shift', { 班次: '中班' }, { quantity: '100', day: '3日', shift: '中班' }],
])(
  'after a phone slept and a colleague reported, the form is updated as far as the user has not entered it: %s',
  async (_, typed, expected) => {
    const service = await openReport()
    for (const [name, value] of Object.entries(typed)) await field(name).fill(value)
    await sleep(() => Object.assign(service, { open: 40, day: '4日', shift: '白班' }))
    // Has to come before the tap: a submit that met the new figures only while waiting would
    // refuse instead of sending.
    await expect.element(page.getByText('待报40')).toBeVisible()
    await tap('报工')
    await expect.poll(() => service.sentForms).toEqual([expected])
  },
)

test('input and taps before the answer count', async () => {
  const service = await openReport()
  let release = () => {}
  // Each load replaces `release` with its own resolver, so calling it answers the latest load.
  service.answer = () => new Promise(resolve => (release = resolve))

  // The answer has not changed, so the form is sent.
  await sleep()
  await tap('报工')
  await pause(100)
  expect(service.sentForms).toEqual([])
  release()
  await expect.poll(() => service.sentForms).toHaveLength(1)

  service.open = 40
  await sleep()
  // Typed while the load is open. Input is checked for after the answer, so `updateLimits` runs
  // and 7 stays, while the submit sees 100 become 40 and sends nothing.
  await field('数量').fill('7')
  await tap('报工')
  release()
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(page.getByText('待报40')).toBeVisible()
  await expect.element(field('数量')).toHaveValue('7')
  expect(service.sentForms).toHaveLength(1)
})
