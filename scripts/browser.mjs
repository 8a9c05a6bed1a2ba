// Finds the Chromium that tests and figures run in: the setting CHROMIUM, one on PATH, or the one that Playwright keeps.
import { accessSync, constants, existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { chromium } from 'playwright'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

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
  const onPath = (process.env.PATH ?? '').split(delimiter).flatMap(folder => names.map(name => join(folder, name)))
  const own = chromium.executablePath()
  return onPath.find(isProgram) ?? (existsSync(own) ? own : undefined)
}
