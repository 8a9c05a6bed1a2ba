/*
 * Follows the files of two inspection items through deleting, leaving, uploading and saving, then
 * opens the page read-only and for another kind of inspection. The files are stored through the
 * service before the page opens. From then on the first item holds unsaved changes while the
 * second stays untouched, which shows that their drafts are separate.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { quality } from '@/business/quality/service'
import { useApp } from '@/testing/app'
import { findInspection } from '@/testing/inspections'
import { back, button, message, tap } from '@/testing/phone'

const app = useApp()

test('each item has its own files, and the user is asked before unsaved ones are lost', async () => {
  const { id, taskCheckoutItemJson } = await findInspection('iqc', '2', 'ostrelk')
  const [first, second] = taskCheckoutItemJson!.exteriorList!
  const file = (fileName: string) => ({ fileName, filePath: `/qr/${fileName}`, fileType: '1' })
  for (const [item, ...names] of [[first, '划痕.jpg', '锈蚀.jpg'] as const, [second, '标签.jpg'] as const])
    await quality.saveItemFiles({ taskCheckoutId: id, taskItemId: item.id, approveFileList: names.map(file) })

  const open = (kind: string, isEdit: boolean) =>
    app.open(`/pages/_ostrelk/kzrwqr/${kind}/detailEdit/checkListPage?taskCheckoutId=${id}&isEdit=${isEdit}`, 'ostrelk')
  await open('iqc', true)
  await tap('附件')
  // The deletion stays in the draft until 保存, which is why leaving the page must raise the
  // question below.
  await tap('删除划痕.jpg')
  await tap('确定')
  await tap('附件', 1)
  await expect.element(button('标签.jpg')).toBeVisible()
  await expect.element(button('锈蚀.jpg')).not.toBeInTheDocument()
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  // An uploaded picture is added to its item, even if another tab is open by then.
  await tap('附件')
  app.backend.reply('uploadFilesByApp', [file('凹坑.jpg')])
  // The upload is held open so that the tab changes before its answer arrives.
  const releaseFile = app.hold('uploadFilesByApp')
  await tap('添加附件')
  await page
    .getByLabelText('图片')
    .first()
    .upload(new File(['x'], '凹坑.jpg', { type: 'image/jpeg' }))
  await page.getByRole('tab', { name: /^尺寸/ }).click()
  releaseFile()
  await page.getByRole('tab', { name: /^外观/ }).click()
  await expect.element(button('划痕.jpg')).not.toBeInTheDocument()
  await expect.element(button('凹坑.jpg')).toBeVisible()
  await tap('保存')
  await message('保存成功')
  // Saving reloads the stored files first, and these still contain 划痕.jpg. The merge must keep
  // both the deletion and the new picture. The unchanged second item sends nothing.
  expect(app.backend.sent('saveApproveFileList')).toEqual([
    { taskCheckoutId: id, taskItemId: first.id, approveFileList: [file('锈蚀.jpg'), expect.objectContaining(file('凹坑.jpg'))] },
  ])

  await open('iqc', false)
  await tap('附件')
  await expect.element(button('锈蚀.jpg')).toBeVisible()
  // Waiting for the file above comes first: these buttons would also be absent before the files
  // are shown.
  for (const name of ['保存', '添加附件']) await expect.element(button(name)).not.toBeInTheDocument()
  // Items of an outgoing inspection have no files.
  await open('oqc', false)
  await message('表面无划痕、无锈蚀')
  await expect.element(button('附件')).not.toBeInTheDocument()
})
