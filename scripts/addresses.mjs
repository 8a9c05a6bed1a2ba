// Prints every screen address with its component, below the table that lists it: there stands what an edition gives its screens.
// Words after the command take only those that hold them all, in the address or in the component.
import { openSources } from './sources.mjs'

const words = process.argv.slice(2).map(word => word.toLowerCase())

const sources = await openSources()
const { knownScreens } = await sources.load('/src/addresses.ts')
const screens = await knownScreens()
await sources.close()

const found = screens
  .map(({ folder, address, screen }) => {
    // The first screens come with their table, which names their components.
    const [component = ''] = /src\/[^"]+/.exec(String(screen.load)) ?? []
    return { table: `src${folder}/screens.ts`, address, component }
  })
  .filter(({ address, component }) => words.every(word => `${address} ${component}`.toLowerCase().includes(word)))

const width = Math.max(...found.map(({ address }) => address.length))
const lines = found.map(({ table, address, component }, at) => {
  const heading = table === found[at - 1]?.table ? '' : `\n${table}\n`
  return `${heading}  ${address.padEnd(width)}  ${component}`
})
const hint =
  'Try it without the edition: the standard one is not named in addresses, and most others use its pages for some trades. ' +
  'Titles stand in no address: grep -rl 模具维修 src finds those.'
console.log(lines.join('\n') || `Nothing found. ${hint}`)
