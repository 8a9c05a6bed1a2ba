import { allScreens, setScreenFolders } from './kit/pages/screens'
import { tables } from './tables'

/** Every address that the app knows, or one for each component that it shows. */
export async function addresses(oneEach = false) {
  setScreenFolders(tables)
  const screens = await allScreens()
  const found = oneEach ? new Map(screens.map(screen => [String(screen.screen.load), screen])).values() : screens
  return Array.from(found, ({ address }) => address).sort()
}
