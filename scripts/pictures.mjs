// Renders the drawings in artwork/ as the pictures that the app ships. Run it after changing a drawing. "x.svg" becomes "x.png"
// in its own size, "x@2x.svg" a PNG with twice the resolution, "x.jpg.svg" a JPEG, and "x,y.svg" the same picture under both
// names.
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
    const [path, ...copies] = basename(name)
      .split(',')
      .map(pictureName => join(pictures, dirname(name), jpeg ? pictureName : `${pictureName}.png`))
    const page = await browser.newPage({ deviceScaleFactor: Number(/@(\d)x$/.exec(name)?.[1] ?? 1) })
    await page.setContent(`<style>body { margin: 0 } svg { display: block }</style>${readFileSync(join(artwork, file), 'utf8')}`)
    mkdirSync(dirname(path), { recursive: true })
    await page.locator('svg').screenshot(jpeg ? { path, type: 'jpeg', quality: 85 } : { path, omitBackground: true })
    for (const other of copies) copyFileSync(path, other)
    await page.close()
  }
} finally {
  await browser.close()
}
