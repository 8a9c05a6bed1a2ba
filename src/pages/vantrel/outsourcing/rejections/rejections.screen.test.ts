/*
 * Runs the rejection screens in a browser against a simulated backend, from the list through the
 * form and back. The tests act as a user does, by tapping and typing, and wait for messages before
 * they go on. Afterwards they compare the bodies that the backend received, which shows both what
 * was sent and what was held back.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, tap } from '@/testing/phone'

const app = useApp()
const list = '/pages/vantrel/kzristo/work-procedure/outsource-reject/index'
/**
 * Bodies sent to one path of the rejection service, in the order of the calls. An empty array
 * means that nothing was sent.
 */
const sentBodies = (ending: string) => app.backend.sent(`isto/web/outsourceRejection/${ending}`)
const card = (number: string) => page.getByRole('article').filter({ hasText: number })

test('a part of a delivery is rejected: saved, reopened and submitted', async () => {
  await app.open(list, 'vantrel')
  await card('JS26120001').click()
  await field('铝合金型材').fill('2.5')
  // Collapsed lines are expanded to show the error.
  await tap('拒收数量')
  // One of the two quantities is still empty, so this attempt stops in the form with a message.
  await tap('保存')
  await message('物料:控制面板总成（带触摸屏及急停按钮） 拒收数量不可为空')
  await field(/^控制面板/).fill('0')
  await tap('保存')
  await message('保存成功！')
  // Saving leads back to the list. Opening the rejection again shows that 2.5 was really stored
  // and not just kept in the form.
  await card('JS26120001').click()
  await expect.element(field('铝合金型材')).toHaveValue('2.5')
  await field('铝合金型材').fill('')
  await tap('提交')
  await message('物料:铝合金型材 拒收数量不可为空')
  await field('铝合金型材').fill('3')
  await field('备注').fill('划伤')
  await tap('提交')
  await message('提交成功！')
  // Save and submit were tapped four times, but two attempts were incomplete and sent nothing. The
  // typed texts '2.5' and '3' arrive as numbers.
  expect(sentBodies('saveOrSubmit')).toMatchObject([
    { submit: false, rejectionDetailList: [{ rejectionNum: 2.5 }, { rejectionNum: 0 }] },
    { submit: true, outsourceRejection: { remark: '划伤' }, rejectionDetailList: [{ rejectionNum: 3 }, { rejectionNum: 0 }] },
  ])
  await expect.element(card('JS26120001')).toHaveTextContent('已提交')
})

test('voiding a rejection has to be confirmed, and a lost answer does not matter', async () => {
  await app.open(list, 'vantrel')
  await card('JS26120002').click()
  await tap('作废')
  await tap('取消')
  // Declining the question must not reach the service.
  expect(sentBodies('updateRejectionForCancel')).toEqual([])
  // The service voids the rejection, but its answer is lost. The form reloads it, finds a changed
  // status and reports success.
  app.loseOnce('updateRejectionForCancel')
  await tap('作废')
  await tap('确定')
  await message('作废成功！')
  await expect.element(card('JS26120002')).toHaveTextContent('已作废')

  // The service decides what can still be done.
  await card('JS26120003').click()
  // The form offers to submit even what is already submitted, and shows the refusal of the
  // service. The button has to work again afterwards.
  await tap('提交')
  await message('拒收单已提交')
  await expect.element(button('提交')).toBeEnabled()
})

test('several rejections are deleted at once', async () => {
  await app.open(list, 'vantrel')
  // Waits until the list is loaded, before anything is selected.
  await expect.element(card('JS26120001')).toBeVisible()
  await tap('删除')
  await message('请选择需要删除的数据')
  await choice('JS26120001').click()
  await choice('JS26120002').click()
  await tap('删除（2）')
  await message('此操作将删除该选中的数据，是否继续？')
  await tap('确定')
  await message('操作成功')
  await expect.element(card('JS26120002')).not.toBeInTheDocument()
  // Both ids go out in a single call. Just their beginning is compared.
  expect(sentBodies('deleteByIds')).toEqual([
    [expect.stringMatching(/^outsourceRejection/), expect.stringMatching(/^outsourceRejection/)],
  ])
})
