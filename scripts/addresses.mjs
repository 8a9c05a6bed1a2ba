// Prints every screen address that the app knows, one a line.
import { openSources } from './sources.mjs'

const sources = await openSources()
try {
  const { addresses } = await sources.load('/src/addresses.ts')
  console.log((await addresses()).join('\n'))
} finally {
  await sources.close()
}
