// Finds the Chromium for tests and measurements: the one in the setting CHROMIUM, one on PATH, or the one of Playwright. A
// headless build comes first, since it needs half the processor time.
import { accessSync, constants, existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { chromium } from 'playwright'

const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

function isProgram(path) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** Path of the browser. Undefined if none is installed. */
export function browserPath() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH ?? '').split(delimiter)
  const onPath = names.flatMap(name => folders.map(folder => join(folder, name)))
  const playwrightBrowser = chromium.executablePath()
  return onPath.find(isProgram) ?? (existsSync(playwrightBrowser) ? playwrightBrowser : undefined)
}
