/*
 * Checks in a real browser where popups are drawn, how they are dismissed and when they stop
 * taking taps. Each test keeps the open state in a `show` ref of its own, and the popup closes
 * when an event or the button inside it writes to that ref.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, nextTick, ref } from 'vue'
import { back, button, message } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import BottomPopup from './BottomPopup.vue'
import PopupDetail from './PopupDetail.vue'
import RecordCard from './cards/RecordCard.vue'

test('a popup opened from a card covers the screen, and the back key closes it before the page', async () => {
  const show = ref(true)
  const detail = () =>
    h(
      PopupDetail,
      { title: '用量明细', modelValue: show.value, 'onUpdate:modelValue': value => (show.value = value) },
      { list: () => '纱线 12 公斤', total: () => '合计 12' },
    )
  // A card that can be swiped has a container of its own, which would clip a popup rendered inside it.
  await showPiece(() => h(RecordCard<object>, { record: {}, title: '一行', onDelete: () => {} }, { default: detail }))
  const popup = page.getByRole('dialog', { name: '用量明细' })
  await expect.element(popup).toBeVisible()
  // A popup can count as visible before it has reached its place, so its lower edge is polled
  // until it meets the bottom of the window.
  await expect.poll(() => Math.round(popup.element().getBoundingClientRect().bottom)).toBe(innerHeight)

  await back()
  await expect.poll(() => show.value).toBe(false)
  await expect.element(popup).not.toBeInTheDocument()
  // The card is still there, so the back key closed the popup and did not leave the page as well.
  await message('一行')
})

test('a popup that is closing takes no second tap', async () => {
  const show = ref(true)
  await showPiece(() =>
    h(BottomPopup, { modelValue: show.value }, () => h('button', { onClick: () => (show.value = false) }, '发送')),
  )
  const send = button('发送').element() as HTMLElement
  const isHit = () => {
    const { left, right, top, bottom } = send.getBoundingClientRect()
    return send.contains(document.elementFromPoint((left + right) / 2, (top + bottom) / 2))
  }
  await expect.poll(isHit).toBe(true)
  send.click()
  // Vue has rendered the closed state after this. The next check does not poll, so taps must be
  // refused at once.
  await nextTick()
  expect(isHit()).toBe(false)
})
