import { expect, test } from 'vitest'
import type { PageLink } from './kit/pages/link'
import { allScreens, setScreenFolders, type Screen } from './kit/pages/screens'
import { tables } from './tables'

const files = import.meta.glob<Record<string, unknown>>('./{components,business,pages}/**/links.ts', { eager: true })
const isLink = (member: unknown): member is PageLink<object, unknown> =>
  !!member && typeof member === 'object' && 'needs' in member

// Two ways may lead to one page, which answers each with something else. They share what it needs.
const isNamedBy = ({ link: named }: Screen, link: PageLink<object, unknown>) => named?.lacking === link.lacking

test('every link leads to a screen that names it, or to one that needs nothing and names none', async () => {
  setScreenFolders(tables)
  const screens = await allScreens()

  const lost = Object.entries(files).flatMap(([file, members]) => {
    // The links of an edition lead to its own pages, those of a trade to the pages of every edition.
    const folder = Object.keys(tables).find(pages => file.startsWith(`.${pages}/`)) ?? ''
    return Object.entries(members).flatMap(([name, link]) => {
      if (!isLink(link)) return []
      const end = link.address.replace(/^(\.\.?\/)+/, '/')
      const found = screens.filter(({ address }) => address.startsWith(folder) && address.endsWith(end))
      return found.some(({ screen }) => (screen.link ? isNamedBy(screen, link) : !link.needs.length)) ? [] : [name]
    })
  })
  expect(lost).toEqual([])
})
