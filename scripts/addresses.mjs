// Prints every screen address with its component, below the table that lists it, where the settings of each edition are.
// Arguments filter the output: an address or its component must contain all of these words.
import { openSources } from './sources.mjs'

const words = process.argv.slice(2).map(word => word.toLowerCase())

const sources = await openSources()
const { knownScreens } = await sources.load('/src/addresses.ts')
const { folders } = await sources.load('/src/pages/folders.ts')
const screens = await knownScreens()
await sources.close()

const matches = screens
  .map(({ folder, address, screen }) => {
    // The component is read from the dynamic import. The first screens are imported statically, so theirs is unknown.
    const [component = ''] = /src\/[^"]+/.exec(String(screen.load)) ?? []
    return { table: `src/pages/${folders[folder.replace('/pages/', '')]}/screens.ts`, address, component }
  })
  .filter(({ address, component }) => words.every(word => `${address} ${component}`.toLowerCase().includes(word)))

const width = Math.max(...matches.map(({ address }) => address.length))
const lines = matches.map(({ table, address, component }, at) => {
  const heading = table === matches[at - 1]?.table ? '' : `\n${table}\n`
  return `${heading}  ${address.padEnd(width)}  ${component}`
})
const hint =
  'Try it without the edition: the standard one is not named in addresses, and most others use its pages for some trades. ' +
  'Titles stand in no address: grep -rl 模具维修 src finds those.'
// A program such as `head` closes the pipe before it has read everything.
process.stdout.on('error', error => {
  if (error.code !== 'EPIPE') throw error
})
console.log(lines.join('\n') || `Nothing found. ${hint}`)
