import { expect, test } from 'vitest'
import type { PageLink } from './kit/pages/link'
import { allScreens, setScreenFolders, type Screen } from './kit/pages/screens'
import { folders } from './pages/folders'
import { tables } from './tables'

const files = import.meta.glob<Record<string, unknown>>('./{components,business,pages}/**/links.ts', { eager: true })
const isLink = (member: unknown): member is PageLink<object, unknown> =>
  !!member && typeof member === 'object' && 'needs' in member

// Several links may lead to the same page, each with its own answer. They share the required fields.
const isNamedBy = ({ link: screenLink }: Screen, link: PageLink<object, unknown>) =>
  screenLink?.missingTexts === link.missingTexts

test('every link leads to a screen that names it, or to one that needs nothing and names none', async () => {
  setScreenFolders(tables)
  const screens = await allScreens()

  const brokenLinks = Object.entries(files).flatMap(([file, members]) => {
    // The links of an edition lead to its own pages, those of a trade to the pages of all editions.
    const [pages] = Object.entries(folders).find(([, folder]) => file.startsWith(`./pages/${folder}/`)) ?? []
    const folder = pages ? `/pages/${pages}/` : ''
    return Object.entries(members).flatMap(([name, link]) => {
      if (!isLink(link)) return []
      const end = link.address.replace(/^(\.\.?\/)+/, '/')
      const matchingScreens = screens.filter(({ address }) => address.startsWith(folder) && address.endsWith(end))
      return matchingScreens.some(({ screen }) => (screen.link ? isNamedBy(screen, link) : !link.needs.length)) ? [] : [name]
    })
  })
  expect(brokenLinks).toEqual([])
})
