/*
 * Follows one fault from the list through its handling to the list again, with a single submission
 * at the end. The early attempts to submit show which rule fails first, and the held upload shows
 * that submitting waits for a running file.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { choice, field, message, pick, tap } from '@/testing/phone'

const app = useApp()

test('the handling of a fault shows its check, and is submitted once no field is missing and the photo is uploaded', async () => {
  await app.open('/pages/kzrmt/spot-handle/index')
  await tap('处理')
  await expect.element(page.getByText('点检项目')).toBeVisible()
  await expect.element(page.getByText('异常', { exact: true }).first()).toBeVisible()
  await expect.element(page.getByRole('button', { name: '提交' })).not.toBeInTheDocument()
  await page.getByRole('tab', { name: '异常处理' }).click()
  // Without a method only the first rule fails, since the other three apply to a repair alone.
  await tap('提交')
  await message('请选择处理方式')
  await choice('维修').click()
  await tap('提交')
  await message('请选择维修人员')
  await pick(field('维修人员'), '韩雪')
  await pick(field('故障类型'), '刃口磨损')
  await pick(field('紧急程度'), '紧急')

  // The upload is held before the file is chosen, so it is surely still running when the submit
  // button is tapped.
  const release = app.hold('uploadFilesByApp')
  await tap('添加附件')
  await page.getByLabelText('图片').upload(new File(['1'], '锈蚀.png', { type: 'image/png' }))
  await tap('提交')
  expect(app.backend.sent('saveSubHead')).toEqual([])
  release()
  await message('提交成功')
  // Exactly one call follows the release, and it already contains the uploaded file.
  expect(app.backend.sent('saveSubHead')).toEqual([
    expect.objectContaining({
      handleMethod: '2',
      urgency: '2',
      moldNo: expect.stringMatching(/^MJ/),
      faultFileList: [expect.objectContaining({ fileName: '锈蚀.png', fileType: '1', businessType: '1' })],
    }),
  ])
  await expect.element(page.getByRole('heading', { name: '点检异常处理' })).toBeVisible()
  await expect.element(page.getByText('已处理').first()).toBeVisible()
})
