import { mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { resolveConfig } from 'vite'
import { expect, test } from 'vitest'
import { embeddedBackend } from './embeddedBackend'

test('a build for a deployment names the settings that it lacks; an empty one is set', async () => {
  const envDir = mkdtempSync(join(tmpdir(), 'settings-'))
  const settingsOf = (mode: string, text: string) => writeFileSync(join(envDir, `.env.${mode}`), text)
  const build = (mode: string) => resolveConfig({ configFile: false, envDir, mode, plugins: [embeddedBackend()] }, 'build', mode)
  settingsOf('embedded', 'VITE_ONE=1\nVITE_TWO=2\nVITE_THREE=3')
  settingsOf('production', 'VITE_ONE=https://factory.example\nVITE_THREE=')
  await expect(build('production')).rejects.toThrow(/: VITE_TWO$/)
  expect((await build('embedded')).build.outDir).not.toBe('dist')
  settingsOf('production', 'VITE_ONE=https://factory.example\nVITE_TWO=\nVITE_THREE=')
  expect((await build('production')).build.outDir).toBe('dist')
})
