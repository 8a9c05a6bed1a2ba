/*
 * Builds the menus of a user from the link groups that the trades have pushed into the shared
 * `links`. `groupsFor` narrows them to the user's edition and completes the addresses, and three
 * handlers then reshape the result into modules, a flat list of links or a nested menu. The groups
 * are read anew for each request, so it does not matter in which order the trades were set up
 * before it.
 */
import { accountOf } from '../accounts'
import { refuse } from '../answers'
import type { LinkGroup, Trade } from '../factory'
import type { Person } from '../people'

const colours = ['#409EFF', '#2DD4BF', '#FB923C', '#887EF9', '#34C3FF', '#F472B6']

export const menus: Trade = ({ links }) => {
  /** Menu groups of the user's edition, with full addresses. */
  function groupsFor(user: Person) {
    // What follows the address in a link are the accounts that see it; with none, all do. An
    // address with a leading slash is used as it stands without the slash, others get a folder in
    // front: `issuesList/index` with the folder `kzrpm` becomes `kzrpm/issuesList/index`.
    const { account, folder } = accountOf(user)
    const ownLinks = (group: LinkGroup) =>
      group.links
        .filter(([, , ...only]) => !only.length || only.includes(account))
        .map(([fullName, address]) => {
          // The last part of the path before `/index`, so `give-repair/index` gives `give-repair`.
          // It forms the default code and the prefix of button codes that do not begin with
          // `btn_`.
          const word = address.split('/index')[0].split('/').at(-1)
          return {
            id: group.ids?.[address],
            fullName,
            enCode: group.codes?.[address] ?? `${group.codePrefix ?? ''}${word}`,
            buttons: [
              'btn_submit',
              ...(group.buttons ?? []).map(button => (button.startsWith('btn_') ? button : `${word}_${button}`)),
            ],
            address: address.startsWith('/')
              ? address.slice(1)
              : `${group.folders?.[account] ?? folder + group.module}/${address}`,
          }
        })
    // Groups left without links are dropped, so a module without a link for this user does not
    // appear at all.
    return links.map(group => ({ ...group, links: ownLinks(group) })).filter(group => group.links.length)
  }

  return {
    'upc/queryPermissionSystem': (_: object, { user }) =>
      [...new Set(groupsFor(user).map(({ module }) => module))].map((module, index) => {
        // Several groups can share a module; the first one pushed gives it its name.
        const { name } = links.find(group => group.module === module)!
        const sharedFields = { appMobile: 'true', version: '1', appType: module, sortCode: index + 1, fullName: name }
        return { ...sharedFields, shortname: module, enCode: `kzrY${module}` }
      }),

    'upc/queryHyperlinksList': ({ sign }: { sign: string }, { user }) => {
      // Exactly 32 hexadecimal digits are accepted, in upper or lower case.
      if (!/^[\da-f]{32}$/i.test(sign)) return refuse(400, '链接分组不存在')
      return groupsFor(user).flatMap(({ module, more, links: entries }, index) => {
        // The colour belongs to the group, not the link, and starts over after six groups: index 6
        // gets the first colour again.
        const sharedFields = { type: more ? '2' : '1', appProp: module, appMobile: 'true', bg: colours[index % colours.length] }
        return entries.map(({ fullName, address }) => ({ ...sharedFields, fullName, appUrl: address }))
      })
    },

    'upc/queryAppMenu': (_: object, { user }) => {
      // Groups are merged by name here, not by module, and keep the order in which each name first
      // appears. A link without an id of its own uses its address as id.
      const groups = groupsFor(user)
      // Several trades add entries to the same group.
      return [...new Set(groups.map(({ name }) => name))].map(group => ({
        fullName: group,
        children: groups
          .filter(({ name }) => name === group)
          .flatMap(({ links: entries }) => entries)
          .map(({ address, id = address, fullName, enCode, buttons }) => {
            // The menu wants each button as an object, so the plain codes are wrapped.
            const buttonPerm = buttons.map(code => ({ enCode: code }))
            return { id, fullName, enCode, type: 2, urlAddress: address, buttonPerm }
          }),
      }))
    },
  }
}
