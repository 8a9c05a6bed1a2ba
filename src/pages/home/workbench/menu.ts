import type { AppHyperlink, AppMenuEntry } from '@/api/permissions'

/**
 * The user's applications on the phone, in order. A newer version of an application replaces version 1. Entries without a type
 * are left out, since no link can refer to them.
 */
export function appMenu(entries: AppMenuEntry[]) {
  const onPhone = entries
    .filter(({ appMobile, appType }) => appMobile === 'true' && appType)
    .map(entry => ({ ...entry, baseType: entry.version === '1' ? entry.appType : entry.appType.slice(0, -1) }))
  const newerVersions = onPhone.filter(({ version }) => version !== '1')
  const replacedTypes = newerVersions.map(({ baseType }) => baseType)
  const firstVersions = onPhone.filter(({ version, baseType }) => version === '1' && !replacedTypes.includes(baseType))
  return [...newerVersions, ...firstVersions].sort((one, other) => one.sortCode - other.sortCode)
}

/** The links of a tab, grouped by application. */
export const tabLinks = (menu: AppMenuEntry[], links: AppHyperlink[], tabCurrent: number) =>
  menu.flatMap(({ appType }) =>
    links.filter(
      ({ type, appProp, appMobile }) => type === (tabCurrent === 2 ? '2' : '1') && appProp === appType && appMobile === 'true',
    ),
  )
