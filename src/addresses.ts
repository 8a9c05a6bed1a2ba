import { allScreens, setScreenFolders } from './kit/pages/screens'
import { tables } from './tables'

/** All screens of the app. */
export function knownScreens() {
  setScreenFolders(tables)
  return allScreens()
}

/** All addresses of the app, or with `oneEach` one for each component. */
export async function addresses(oneEach = false) {
  const screens = await knownScreens()
  const listedScreens = oneEach ? new Map(screens.map(screen => [String(screen.screen.load), screen])).values() : screens
  return Array.from(listedScreens, ({ address }) => address).sort()
}
