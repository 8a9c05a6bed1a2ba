// Prints every screen address that the app knows, one a line. With --one-each: one for each component.
import { openSources } from './sources.mjs'

const sources = await openSources()
try {
  const { addresses } = await sources.load('/src/addresses.ts')
  console.log((await addresses(process.argv.includes('--one-each'))).join('\n'))
} finally {
  await sources.close()
}
