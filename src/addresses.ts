import { allScreens, setScreenFolders } from './kit/pages/screens'
import { tables } from './tables'

/** Every address that the app knows. */
export async function addresses() {
  setScreenFolders(tables)
  return (await allScreens()).map(({ address }) => address).sort()
}
