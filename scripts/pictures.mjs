// Draws the pictures that the app ships from the drawings in artwork/. Run it after changing a drawing.
// "x.svg" becomes "x.png" in the size it states, "x@2x.svg" one of twice as many pixels, "x.jpg.svg" a JPEG, and
// "x,y.svg" the same picture under each name.
import { copyFileSync, mkdirSync, readdirSync, readFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright'
import { browserPath } from './browser.mjs'

const artwork = fileURLToPath(new URL('../artwork', import.meta.url))
const pictures = fileURLToPath(new URL('../public/static/image', import.meta.url))

const browser = await chromium.launch({ executablePath: browserPath() })
try {
  for (const file of readdirSync(artwork, { recursive: true }).filter(name => name.endsWith('.svg'))) {
    const name = file.slice(0, -'.svg'.length)
    const jpeg = name.endsWith('.jpg')
    const [path, ...others] = basename(name)
      .split(',')
      .map(each => join(pictures, dirname(name), jpeg ? each : `${each}.png`))
    const page = await browser.newPage({ deviceScaleFactor: Number(/@(\d)x$/.exec(name)?.[1] ?? 1) })
    await page.setContent(`<style>body { margin: 0 } svg { display: block }</style>${readFileSync(join(artwork, file), 'utf8')}`)
    mkdirSync(dirname(path), { recursive: true })
    await page.locator('svg').screenshot(jpeg ? { path, type: 'jpeg', quality: 85 } : { path, omitBackground: true })
    for (const other of others) copyFileSync(path, other)
    await page.close()
  }
} finally {
  await browser.close()
}
