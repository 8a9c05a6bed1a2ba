/*
 * Checks the shown name, address and kind that are derived from a stored document.
 */
import { expect, test } from 'vitest'
import { documentFiles, documentOf } from './documents'

// Only 14 digits at the end are cut off, and only if something precedes them, so a name that is
// just a timestamp stays.
test.each([
  ['检验报告20260105093000.pdf', '检验报告'],
  ['端盖装配作业指导书第三版修订稿.v2.pdf', '端盖装配作业指导书第三版修订稿'],
  ['图纸A120260105093000.png', '图纸A1'],
  ['20260105093000.png', '20260105093000'],
  ['说明', '说明'],
  [null, ''],
])('%s is shown as %s', (dName, fileName) => {
  expect(documentOf({ dName, fileUrl: '/files/', acPic: 'a.png' })).toMatchObject({ fileName, filePath: '/files/vqlme/a.png' })
})

test('the kind of a document follows from its stored path, or else from its name', () => {
  const kindOf = (acPic: string, dName: string) => documentFiles.kindOf(documentOf({ dName, acPic }))
  expect(kindOf('1.png', '图纸')).toBe('image')
  // "2c9a" has no extension, so the name decides.
  expect(kindOf('2c9a', '视频.mp4')).toBe('video')
  expect(kindOf('2c9a', '说明.docx')).toBe('document')
})
