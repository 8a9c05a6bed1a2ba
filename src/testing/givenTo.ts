/*
 * Finds the fields for a screen through its link: the address leads to the screen, the screen to
 * its link, and the link to the finder registered in a links.given.ts.
 */
import { findScreen, setScreenFolders } from '@/kit/pages/screens'
import { tables } from '@/tables'
import type { Ask, LinkFixture, FixtureContext } from './given'

const files = import.meta.glob<LinkFixture[]>('../**/links.given.ts', { eager: true, import: 'default' })
/**
 * Keyed by the link object itself, so a fixture must import the very link its screen uses. Of two
 * fixtures for one link, the last wins.
 */
const fieldFinders = new Map(
  Object.values(files)
    .flat()
    .map(({ link, find }) => [link, find]),
)

setScreenFolders(tables)

/** Returns a function that finds the fields for the link of a screen, taken from the lists in which the user finds them. */
export function createFixtureFinder(ask: Ask) {
  const typedAsk = ask as FixtureContext['ask']
  async function first<Entry>(ending: string, question: object = {}, list = 'list') {
    const page = { keyWord: '', pageNo: 1, pageSize: 10 }
    const data = await typedAsk<Entry[] | Record<string, Entry[]>>(ending, { ...page, ...question })
    const [entry] = Array.isArray(data) ? data : data[list]
    // Stops here with the service named, instead of letting a screen open with undefined fields.
    if (entry === undefined) throw new Error(`${ending} has no record to open a screen with`)
    return entry
  }

  return async (address: string): Promise<Record<string, unknown>> => {
    const link = (await findScreen(address))?.link
    const find = link && fieldFinders.get(link)
    if (find) return { ...(await find({ address, ask: typedAsk, first })) }
    // Also covers an address without a screen or link.
    if (!link?.needs.length) return {}
    throw new Error(`${address} needs ${link.needs.join(', ')}: say in a links.given.ts what its link carries`)
  }
}
