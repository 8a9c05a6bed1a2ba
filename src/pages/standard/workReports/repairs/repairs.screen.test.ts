/*
 * Follows one report with 4 bad pieces through the repair page until none remain. The figures are
 * compared after each accepted, refused, failed or unanswered repair, since each later limit
 * depends on them. The last part opens the page again while a list is still loading.
 */
import { expect, test } from 'vitest'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, tap } from '@/testing/phone'

const app = useApp()
const count = () => field('处理数量')
const sentRepairs = () => app.backend.sent('operateUnqualified') as object[]
/** The figures on the page: bad pieces, remaining ones, all repairs, those on the line, those by maintenance. */
const figures = () => [...document.querySelectorAll('.repair-figures dd')].map(({ textContent }) => textContent)

test('no more pieces can be repaired than remain, also after lost or late answers', async () => {
  await app.open('/pages/vqlwr/userCubicle/index', 'quondel')
  await message('当前用户：赵国强')
  await tap('处理')
  await expect.poll(figures).toEqual(['4', '4', '0', '0', '0'])

  await tap('新增处理')
  await tap('提交')
  await message('处理数量需大于0')
  await choice(/维修修复/).click()
  await count().fill('1.5')
  await field('处理说明').fill('重新攻丝')
  await tap('提交')
  await message('处理成功')
  // A repair by maintenance leaves the 4 bad pieces as they are and only lowers the remaining
  // ones: 4 - 1.5 = 2.5.
  await expect.poll(figures).toEqual(['4', '2.5', '1.5', '0', '1.5'])
  await message('重新攻丝')

  await tap('新增处理')
  await count().fill('3')
  // Submitting an invalid quantity corrects the field, here from 3 to the remaining 2.5, and sends
  // nothing.
  await tap('提交')
  await message('处理数量不能大于不合格数量')
  await expect.element(count()).toHaveValue('2.5')
  await count().fill('-1')
  await tap('提交')
  await message('处理数量不能小于0')
  await expect.element(count()).toHaveValue('0')
  await count().fill('2')
  app.failOnce('operateUnqualified')
  await tap('提交')
  await message('服务繁忙')
  await expect.poll(figures).toEqual(['4', '2.5', '1.5', '0', '1.5'])
  app.loseOnce('operateUnqualified')
  await tap('提交')
  await message('操作成功')
  // A repair on the line lowers the bad pieces themselves: 4 - 2 = 2. Less the 1.5 by maintenance,
  // 0.5 remain.
  await expect.poll(figures).toEqual(['2', '0.5', '3.5', '2', '1.5'])
  // The 2 pieces appear once although they were submitted twice. No kind was chosen for them, so
  // they go out as 1.
  expect(sentRepairs()).toEqual([
    expect.objectContaining({ operateType: 2, operateCount: 1.5, operateComment: '重新攻丝' }),
    expect.objectContaining({ operateType: 1, operateCount: 2, operateComment: '' }),
  ])
  await back()

  // Opened from an outdated list.
  const release = app.hold('getOperateRecordList')
  await pause()
  await tap('处理')
  await pause()
  // Until the held answer arrives, no figures are shown rather than outdated ones.
  expect(figures()).toEqual([])
  release()
  await expect.poll(figures).toEqual(['2', '0.5', '3.5', '2', '1.5'])
  await tap('新增处理')
  await count().fill('0.5')
  await tap('提交')
  await message('处理成功')
  await expect.element(button('新增处理')).not.toBeInTheDocument()
})
