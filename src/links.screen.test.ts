import { beforeAll, expect, it } from 'vitest'
import type { PageLink } from './kit/pages/link'
import { allScreens, setScreenFolders } from './kit/pages/screens'
import { tables } from './tables'

const modules = import.meta.glob<Record<string, PageLink<object, unknown>>>('./{business,pages}/**/links.ts', { eager: true })
const links = Object.entries(modules).flatMap(([file, module]) =>
  Object.entries(module)
    .filter(([, link]) => 'address' in link)
    .map(([name, link]) => [name, file, link] as const),
)

let screens: Awaited<ReturnType<typeof allScreens>>
beforeAll(async () => {
  setScreenFolders(tables)
  screens = await allScreens()
})

it.each(links)('%s of %s leads to a page that asks for the same fields', (_, file, { address, needs }) => {
  const folder = /^\.\/(pages\/.*)\/links\.ts$/.exec(file)?.[1] ?? ''
  const end = address.replace(/^\.\.?/, '')
  const found = screens.filter(known => known.address.includes(folder) && known.address.endsWith(end))
  expect(found.map(({ screen }) => screen.link?.needs ?? []).filter(fields => `${fields}` === `${needs}`)).not.toHaveLength(0)
})
