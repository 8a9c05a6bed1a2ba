/*
 * Checks how the plugin judges the settings of a build by resolving the Vite configuration against
 * `.env` files in a temporary folder. The embedded file names the settings that must exist, and
 * the production file is rewritten for each case.
 */
import { mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { resolveConfig } from 'vite'
import { expect, test } from 'vitest'
import { embeddedBackend } from './embeddedBackend'

test('a build for a deployment reports missing settings and invalid addresses, and accepts empty ones', async () => {
  const envDir = mkdtempSync(join(tmpdir(), 'settings-'))
  const settingsOf = (mode: string, text: string) => writeFileSync(join(envDir, `.env.${mode}`), text)
  const build = (mode: string) => resolveConfig({ configFile: false, envDir, mode, plugins: [embeddedBackend()] }, 'build', mode)
  settingsOf('embedded', 'VITE_ONE=/one\nVITE_TWO=/two\nVITE_THREE=3')
  settingsOf('production', 'VITE_ONE=factory.example:8080/one\nVITE_THREE=three')
  // `VITE_ONE` has no scheme and `VITE_TWO` is absent. `VITE_THREE=three` passes, since its
  // embedded value `3` is no path.
  await expect(build('production')).rejects.toThrow(/: VITE_ONE \(.*https:\/\/.*\), VITE_TWO$/)
  expect((await build('embedded')).build.outDir).not.toBe('dist')
  for (const address of ['https://factory.example', '/one', '']) {
    settingsOf('production', `VITE_ONE=${address}\nVITE_TWO=\nVITE_THREE=`)
    expect((await build('production')).build.outDir).toBe('dist')
  }
})
