// Takes a screenshot of each component of the built app, twelve on a sheet, with their addresses. With an argument, takes all
// addresses that contain it instead.
import { mkdirSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { installBrowser, root } from './install.mjs'
import { serveToBrowser } from './serve.mjs'

/**
 * Installs the packages first. The modules imported below need playwright or vite as soon as they
 * load, so they can't be imported at the top.
 */
const server = await serveToBrowser()
await installBrowser()
const { chromium } = await import('playwright')
const { browserPath } = await import('./browser.mjs')
const { openSources } = await import('./sources.mjs')
const sources = await openSources()
const { addresses } = await sources.load('/src/addresses.ts')
const { signIn } = await sources.load('/e2e/signIn.ts')
const { useVisits } = await sources.load('/e2e/visits.ts')

/**
 * Without an argument the word is empty. Every address contains it, so the filter then only drops
 * the launch screens.
 */
const word = process.argv[2] ?? ''
// The launch screens redirect at once.
const selectedAddresses = (await addresses(!word)).filter(
  address => address.includes(word) && !address.startsWith('/pages/launch/'),
)
// Stops before the folder is emptied, so a mistyped word leaves the previous sheets in place.
if (!selectedAddresses.length) {
  console.error(`No address holds ${word}. \`npm run addresses\` prints them all.`)
  process.exit(1)
}

const folder = join(root, 'gallery')
// A shorter selection makes fewer sheets, and old ones with higher numbers would otherwise remain
// among them.
rmSync(folder, { recursive: true, force: true })
mkdirSync(folder)

const home = server.resolvedUrls.local[0]
const browser = await chromium.launch({ executablePath: browserPath() })
const phone = await browser.newPage({ viewport: { width: 360, height: 640 }, hasTouch: true, isMobile: true })
await phone.goto(home)
await signIn(phone)
const visit = await useVisits(phone, home)

async function takePicture(address) {
  const screen = await visit(address)
  await screen.waitFor()
  await phone.waitForLoadState('networkidle')
  // Waits for transitions and charts.
  await phone.waitForTimeout(300)
  // The picture is embedded in the markup as base64, so the sheet loads nothing from disk.
  const picture = (await phone.screenshot()).toString('base64')
  return `<figure><figcaption>${address.replace('/pages/', '')}</figcaption><img src="data:image/png;base64,${picture}"></figure>`
}

const styles = `body { display: flex; flex-wrap: wrap; margin: 0; background: #889 }
  figure { width: 360px; margin: 8px } figcaption { height: 40px; font: 14px sans-serif; overflow-wrap: anywhere }`
/**
 * A figure takes 376 pixels, 360 and a margin of 8 on both sides. Four fit in a row, so twelve
 * make three rows.
 */
const sheet = await browser.newPage({ viewport: { width: 4 * 376, height: 600 } })
for (let at = 0; at < selectedAddresses.length; at += 12) {
  const pictures = []
  // One after the other, because all pictures are taken in the same page.
  for (const address of selectedAddresses.slice(at, at + 12)) pictures.push(await takePicture(address))
  await sheet.setContent(`<style>${styles}</style>${pictures.join('')}`)
  // The sheet that starts at index 24 is 24 / 12 + 1 = 3, named 03.png.
  const name = `${String(at / 12 + 1).padStart(2, '0')}.png`
  await sheet.screenshot({ path: join(folder, name), fullPage: true })
  console.log(`gallery/${name}: ${selectedAddresses[at]} …`)
}

await browser.close()
await server.close()
await sources.close()
