/*
 * Mounts one page whose content changes in several ways and taps fixed points on it, to pin down
 * when a tap counts and when it is ignored. The times of taps and of changes come from one
 * counter, which only the tests and the page's submission move, so each wait can be set exactly
 * against the limit of 400 ms. What a tap has done is read from a shared list of effects, or from
 * the number of open pages.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { button, message, pause, placeOf, touch } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import { dispatchScan } from './device/scans'
import { usePdaScan } from './device'
import { askUser } from './notices/dialog'
import { openAbove } from './pages/stack'
import { useSubmit } from './submit'
import { watchTaps } from './taps'

// A clock of its own: the pace of the taps must not depend on how busy the machine is.
let clock = 1000
vi.spyOn(performance, 'now').mockImplementation(() => clock)
vi.spyOn(Event.prototype, 'timeStamp', 'get').mockImplementation(() => clock)

const done: string[] = []
const rows = ref<string[]>([])
/** Whether a record that loads slowly has appeared on the open page. */
const isRecordShown = ref(false)

/** A page whose content changes below the finger in several ways. */
const Work = defineComponent(() => {
  const item = ref(1)
  const { run } = useSubmit(async () => {
    done.push(`saved ${item.value}`)
    await pause(10)
    // The time passes before the item changes, so the change is 300 ms younger than the tap that
    // caused it.
    clock += 300
    item.value += 1
  })
  usePdaScan(() => {})
  return () => [
    h('p', `第${item.value}项`),
    h('button', { onClick: () => done.push('+') }, '加'),
    h('button', { onClick: () => run() }, '下一项'),
    h('button', { onClick: async () => done.push((await askUser('要删除吗？')) ? 'agreed' : 'kept') }, '询问'),
    h('button', { onClick: () => openAbove('/pages/test/piece') }, '打开'),
    isRecordShown.value && h('button', { style: 'position: fixed; inset: 0', onClick: () => done.push('sent') }, '提交'),
    rows.value.map(row =>
      h('button', { key: row, onClick: () => (done.push(row), (rows.value = rows.value.filter(other => other !== row))) }, row),
    ),
  ]
})

/**
 * Tests keep this point and tap it again, whatever lies there by then.
 */
const at = (name: string) => placeOf(button(name))

beforeAll(watchTaps)
beforeEach(async () => {
  rows.value = ['一', '二', '三']
  isRecordShown.value = false
  await showPiece(() => h(Work))
  await expect.element(button('加')).toBeVisible()
  // More than 400, so neither the newly mounted page nor the last tap of the test before holds
  // back the first tap.
  clock += 450
  done.splice(0)
})

test('quick taps count where nothing changes, and at once at another place', async () => {
  for (let times = 0; times < 3; times += 1) await touch(at('加'))
  await touch(at('一'))
  await touch(at('加'))
  expect(done).toEqual(['+', '+', '+', '一', '+'])
})

test('a second tap is ignored on what the first one has brought below the finger, until the user can have seen it', async () => {
  const next = at('下一项')
  await touch(next)
  await message('第2项')
  clock += 350
  // The first tap was 650 ms ago, but the change only 350, and that is what counts. With the next
  // 100 it is 450, and the tap goes through.
  await touch(next)
  expect(done).toEqual(['saved 1'])
  clock += 100
  await touch(next)
  await message('第3项')
  // A scan shows that the user has gone on.
  dispatchScan('B1')
  await touch(next)
  await message('第4项')
  expect(done).toEqual(['saved 1', 'saved 2', 'saved 3'])
})

test('a tap at another place shows that the user has looked', async () => {
  const next = at('下一项')
  await touch(next)
  await message('第2项')
  await touch(at('一'))
  await touch(next)
  expect(done).toEqual(['saved 1', '一', 'saved 2'])
  // Lets the submission end here, or it would move the clock during the next test.
  await message('第3项')
})

test('the buttons of a record that loads slowly ignore a second tap for a moment', async () => {
  const place = at('加')
  await touch(place)
  clock += 700
  isRecordShown.value = true
  await expect.element(button('提交')).toBeVisible()
  clock += 100
  // The record came 100 ms ago, though the first tap was 800 ms ago.
  await touch(place)
  expect(done).toEqual(['+'])
  clock += 350
  await touch(place)
  expect(done).toEqual(['+', 'sent'])
})

test('a double tap on a row deletes only that one, not the row that follows', async () => {
  const place = at('一')
  await touch(place)
  // The deleted row no longer lies at this point, so the change is dated to the first tap: 0 ms
  // ago.
  await touch(place)
  expect(done).toEqual(['一'])
})

test('a new page and a question ignore a tap that was meant for what they cover', async () => {
  const pages = () => document.querySelectorAll('.page').length
  const open = at('打开')
  await touch(open)
  await expect.poll(pages).toBe(2)
  clock += 300
  await touch(open)
  // Gives a third page the time to open, had the tap counted.
  await pause()
  expect(pages()).toBe(2)
  clock += 150

  const ask = at('询问')
  await touch(ask)
  await message('要删除吗？')
  // The tap hits the overlay of the question, which also closes it.
  await touch(ask)
  // Had the overlay closed the question, 'kept' would stand here.
  expect(done).toEqual([])
  await touch(at('确定'))
  await expect.poll(() => done).toEqual(['agreed'])
})
