// Finds the Chromium that tests and figures run in: the setting CHROMIUM, one on PATH, or the one that Playwright keeps. One that
// has no window needs half the processor time.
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

/** The path of a browser, or nothing when none is installed. */
export function browserPath() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH ?? '').split(delimiter)
  const onPath = names.flatMap(name => folders.map(folder => join(folder, name)))
  const own = chromium.executablePath()
  return onPath.find(isProgram) ?? (existsSync(own) ? own : undefined)
}
