/*
 * Tests the attachment list on a page of the running app, with a store that uses the usual upload
 * and download endpoints and a backend that records requests. `showFiles` opens the page and
 * returns the bound list, `add` selects files through the menu, and `names` reads what the list
 * holds afterwards. Uploads, removal and refusals are judged by that list, while previews are
 * judged by what appears above the page.
 */
import { rawAnswer } from '@backend/index'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import type { StoredFile } from '@/api/transfer'
import { host } from '@/kit/device'
import { waitForOpenCalls } from '@/kit/notices/loading'
import PageFrame from '@/kit/pages/PageFrame.vue'
import { screen, setScreenFolders } from '@/kit/pages/screens'
import { openAbove } from '@/kit/pages/stack'
import { tables } from '@/tables'
import { useApp } from '@/testing/app'
import { back, button, message, pause, tap } from '@/testing/phone'
import AttachedFiles from './AttachedFiles.vue'
import { fileStore } from './fileStore'

const app = useApp()
/**
 * Entries stay as the service returns them, so their `fileName` can be compared with the selected
 * files.
 */
const store = fileStore(
  () => '/backend/files/qr',
  file => file,
)

/** Opens a form with these files, which accepts at most five. */
async function showFiles(names: string[], editable = true) {
  // The list lives outside the component. `draw` reads it on each render, so a list that the
  // component emits comes back as its `modelValue`.
  const files = ref<StoredFile[]>(names.map(fileName => ({ fileName, filePath: `/uploads/${fileName}` })))
  const draw = () =>
    h(AttachedFiles<StoredFile>, {
      store,
      editable,
      documents: true,
      maxCount: 5,
      maxSize: 1000,
      modelValue: files.value,
      'onUpdate:modelValue': (newFiles: StoredFile[]) => (files.value = newFiles),
    })
  await app.open('/pages/kzrhome/workbench/index')
  const load = async () => ({ default: defineComponent(() => () => h(PageFrame, { title: '附件' }, draw)) })
  // The app's own tables are spread in, so that its pages remain available beside the test folder.
  setScreenFolders({ ...tables, '/pages/test': async () => ({ default: { files: screen(load) } }) })
  await openAbove('/pages/test/files')
  return files
}

/**
 * Each "x" is one byte, so `size` is the file size in bytes, to be compared with the limit of
 * 1000.
 */
const picture = (name: string, size = 10) => new File(['x'.repeat(size)], name, { type: 'image/png' })
async function add(kind: '图片' | '视频' | '文档', ...files: File[]) {
  await tap('添加附件')
  await userEvent.upload(page.getByLabelText(kind), files)
}
const names = (files: { value: StoredFile[] }) => files.value.map(({ fileName }) => fileName)

test('accepts pictures, videos and documents in order, and refuses files that are too many, too large or not stored', async () => {
  const files = await showFiles(['报告.pdf'])
  // b.png has exactly 1000 bytes and is accepted. The limit itself is allowed, and 1001 bytes
  // further down are refused.
  await add('图片', picture('a.png'), picture('b.png', 1000))
  await expect.poll(() => names(files)).toEqual(['报告.pdf', 'a.png', 'b.png'])
  // Both pictures travel in a single request, with one numbered field per file.
  expect(Object.keys(app.backend.sent('uploadFilesByApp')[0] as object)).toEqual(['files0', 'files1'])

  // Three files are present and three more would make six. The whole selection is refused, not
  // just the file above the limit.
  await add('图片', picture('c.png'), picture('d.png'), picture('e.png'))
  await message('最多只能上传5个附件')
  await add('文档', picture('f.png'))
  await message('只能上传PPT、Word、Excel、PDF和TXT文档')
  await add('图片', picture('e.png', 1001))
  await message('存在大小超过10M的照片，请重新选择')
  // Only one upload fails, so the same video can be added again below.
  app.failOnce('uploadFile')
  await add('视频', new File(['x'], 'f.mp4', { type: 'video/mp4' }))
  await message('上传失败')
  expect(names(files)).toHaveLength(3)

  await add('视频', new File(['x'], 'f.mp4', { type: 'video/mp4' }))
  // The ending is in capitals, and the file still counts as a PDF.
  await add('文档', new File(['x'], '证书.PDF'))
  await expect.poll(() => names(files)).toEqual(['报告.pdf', 'a.png', 'b.png', 'f.mp4', '证书.PDF'])
  // Videos and documents are sent one per request. The two counted here are the repeated video and
  // the PDF, without the failed attempt.
  expect(app.backend.sent('web/file/uploadFile')).toHaveLength(2)
  await tap('添加附件')
  await message('最多只能上传5个附件')
})

test('the user can go on during an upload, and sending the form waits for it', async () => {
  const files = await showFiles(['旧.png', '报告.pdf'])
  // Keeps the upload unanswered until `release` is called, so the steps in between happen while it
  // is under way.
  const release = app.hold('uploadFilesByApp')
  await add('图片', picture('新.png'))
  await message('上传中')
  // Leaves time for a loading notice to appear. None may, since uploads are sent as background
  // calls and must not block the page.
  await pause(400)
  await expect.element(page.getByText('加载中')).not.toBeInTheDocument()
  await tap('删除旧.png')
  await message('您确定要删除此项吗？')
  await tap('确定')
  expect(names(files)).toEqual(['报告.pdf'])

  // The promise is not awaited yet: the held upload ends only after `release`, so waiting here
  // would never finish.
  const uploadsDone = waitForOpenCalls()
  await message('加载中')
  release()
  expect(await uploadsDone).toBe(true)
  // The new picture joins the list as it is now. Adding it to a copy from the start of the upload
  // would bring 旧.png back.
  expect(names(files)).toEqual(['报告.pdf', '新.png'])
})

test('shows pictures and videos above the page, and leaves documents to the device', async () => {
  // The first document fails to open and later ones succeed, which covers both outcomes without a
  // viewer on the device.
  const openDocument = vi.spyOn(host, 'openDocument').mockRejectedValueOnce(new Error('no viewer')).mockResolvedValue()
  const preview = () => page.getByRole('dialog').getByRole('img')
  await showFiles(['scratch.png', '过程.mp4', 'product.png', 'report.pdf', '坏.png'], false)
  await expect.element(button('添加附件')).not.toBeInTheDocument()
  await expect.element(button('删除report.pdf')).not.toBeInTheDocument()

  await tap('scratch.png')
  await expect.element(preview()).toBeVisible()
  // 过程.mp4 stands between the two pictures in the list, but the next preview is product.png: only
  // pictures are paged through.
  await tap('下一张')
  await expect.element(preview()).toHaveAttribute('src', expect.stringContaining('product.png'))
  await back()
  await expect.element(preview()).not.toBeInTheDocument()

  await tap('report.pdf')
  await message('无法打开此文件')
  await tap('report.pdf')
  await expect
    .poll(() => openDocument.mock.calls.map(([file, name]) => [file.type, name])[1])
    .toEqual(['application/pdf', 'report.pdf'])
  await expect.element(button('坏.png')).toHaveTextContent('坏.png')
  await tap('坏.png')
  await message('文件不存在')

  // The content is no playable video. The test only needs the player element to appear, and to go
  // when the user steps back.
  app.backend.reply('downloadFile', rawAnswer(200, 'video/mp4', 'x'))
  await tap('过程.mp4')
  await expect.poll(() => document.querySelector('#preview-video')).toBeTruthy()
  await back()
  await expect.poll(() => document.querySelector('#preview-video')).toBeNull()
  // Stepping back closed the preview alone, and the page below it is still open.
  await expect.element(page.getByRole('heading', { name: '附件' })).toBeVisible()
})

test('says that there are no files', async () => {
  await showFiles([], false)
  await message('暂无数据')
})
