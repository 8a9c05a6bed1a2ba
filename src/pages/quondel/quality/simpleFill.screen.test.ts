/*
 * Fills in the short form of a final inspection up to the dialog for the approval, checking how
 * defects are picked and which headers the uploads carry.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { define } from '@/api/define'
import { useApp } from '@/testing/app'
import { findInspection } from '@/testing/inspections'
import { button, choice, field, message, tap } from '@/testing/phone'

const app = useApp()

async function attach(kind: string, name: string) {
  await tap('添加附件')
  await page.getByLabelText(kind).upload(new File(['x'], name))
  await expect.element(button(name)).toBeVisible()
}

test('defects are picked one at a time, and the files for the approval are sent with the data version, except videos', async () => {
  const { id } = await findInspection('fqc', '2', 'quondel', 1)
  await app.open(`/pages/_quondel/kzrmqr/simpleFill/index?type=fqc&id=${id}`, 'quondel')
  await page.getByRole('tab', { name: '简单填报' }).click()
  await choice('NG').click()
  await tap('添加缺陷')
  // The second choice must push out the first, as `picksOneDefect` is set for these pages.
  await choice('锈蚀').click()
  await choice('表面划伤').click()
  await tap('提交')
  await expect.element(page.getByText('外观·表面划伤')).toBeVisible()
  await expect.element(page.getByText('外观·锈蚀')).not.toBeInTheDocument()
  await field('缺陷数量').fill('1')
  await tap('保存并提交')

  await message('0/20')
  await attach('图片', '外径.png')
  await attach('视频', '过程.mp4')
  // Matching by ending keeps the two uploads apart, as "uploadFilesByApp" does not end in
  // "uploadFile".
  const versionSent = (ending: string) => app.backend.calls.find(({ path }) => path.endsWith(ending))!.headers.dversion
  expect([versionSent('uploadFilesByApp'), versionSent('uploadFile')]).toEqual([define.dataVersion, undefined])
  // Attaching files uploads them at once, but the form itself must not be sent before the dialog
  // is confirmed.
  expect(app.backend.sent('simplifyCheckSubmitFromApp')).toEqual([])
})
