import { expect, test } from 'vitest'
import { requestFiles, sentFiles, standardIssueFiles } from './files'

test('pictures and videos are told apart without their names, and nobody gets the ticket of somebody else', () => {
  const [picture, video] = [
    { id: 1, fileName: '', filePath: 'M00/a' },
    { id: 2, fileName: '', filePath: 'M00/b' },
  ]
  const shown = { url: 'downloadFile?ticket=1', tempFilePath: 'file://b' }
  const files = requestFiles({ imgList: [picture], videoList: [{ ...video, ...shown }] })
  expect(files.map(standardIssueFiles.requests.kindOf)).toEqual(['image', 'video'])
  expect(sentFiles(files.reverse())).toEqual([picture, video])
})
