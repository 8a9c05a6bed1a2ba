/*
 * Checks that the list a file comes from decides its kind, and that the request body puts pictures
 * first.
 */
import { expect, test } from 'vitest'
import { filesToSend, requestFiles, standardIssueFiles } from './files'

test('the kind of a file does not depend on its name, and a request body contains no local path and no ticket', () => {
  const [picture, video] = [
    { id: 1, fileName: '', filePath: 'M00/a' },
    { id: 2, fileName: '', filePath: 'M00/b' },
  ]
  const localFields = { url: 'downloadFile?ticket=1', tempFilePath: 'file://b' }
  const files = requestFiles({ imgList: [picture], videoList: [{ ...video, ...localFields }] })
  expect(files.map(standardIssueFiles.requests.kindOf)).toEqual(['image', 'video'])
  // `toEqual` ignores undefined keys, so the blanked `kind`, `url` and `tempFilePath` do not
  // count.
  expect(filesToSend(files.reverse())).toEqual([picture, video])
})
