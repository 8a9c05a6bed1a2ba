import type { AppHyperlink, AppMenuEntry } from '@/api/permissions'

/**
 * The user's applications in order. A newer version of an application takes the place of its first one. Without a type no
 * link can belong to it.
 */
export function appMenu(entries: AppMenuEntry[]) {
  const onPhone = entries
    .filter(({ appMobile, appType }) => appMobile === 'true' && appType)
    .map(entry => ({ ...entry, appTypeCheck: entry.version === '1' ? entry.appType : entry.appType.slice(0, -1) }))
  const newer = onPhone.filter(({ version }) => version !== '1')
  const replaced = newer.map(({ appTypeCheck }) => appTypeCheck)
  const first = onPhone.filter(({ version, appTypeCheck }) => version === '1' && !replaced.includes(appTypeCheck))
  return [...newer, ...first].sort((one, other) => one.sortCode - other.sortCode)
}

/** The links of a tab, application by application. */
export const tabLinks = (menu: AppMenuEntry[], links: AppHyperlink[], tabCurrent: number) =>
  menu.flatMap(({ appType }) =>
    links.filter(
      ({ type, appProp, appMobile }) => type === (tabCurrent === 2 ? '2' : '1') && appProp === appType && appMobile === 'true',
    ),
  )
