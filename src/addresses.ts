import { allScreens, setScreenFolders } from './kit/pages/screens'
import { tables } from './tables'

/** Every screen that the app knows. */
export function knownScreens() {
  setScreenFolders(tables)
  return allScreens()
}

/** Every address that the app knows, or one for each component that it shows. */
export async function addresses(oneEach = false) {
  const screens = await knownScreens()
  const found = oneEach ? new Map(screens.map(screen => [String(screen.screen.load), screen])).values() : screens
  return Array.from(found, ({ address }) => address).sort()
}
