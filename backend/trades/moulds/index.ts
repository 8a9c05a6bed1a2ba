/*
 * Adds the menu group for moulds and bundles it with the trades that answer its requests. The menu
 * trade only pushes into the shared `links` and returns no handlers.
 */
import { accounts, type Edition } from '../../accounts'
import type { Trade } from '../../factory'
import { spotChecks } from './checks'
import { mouldLookups } from './lookups'
import { mouldRepairs } from './repairs'
import { mouldStore } from './store'
import { mouldUpkeep } from './upkeep'

/** Most editions use the pages of the standard one. */
const folders = Object.fromEntries(
  accounts.map(({ account, folder }) => {
    // Judged by the folder, not the account, so accounts with a common folder share their pages. A
    // folder `vantrel` would give `vantrelmt`; folders with other beginnings lead to `kzrmt`.
    const hasOwnPages = folder.startsWith('vantrel') || folder.startsWith('lumbrisk')
    return [account, hasOwnPages ? `${folder}mt` : 'kzrmt']
  }),
) as Record<Edition, string>

/**
 * None of these links names an account, so all editions see all eight.
 */
const menu: Trade = ({ links }) => {
  links.push({
    module: 'mt',
    folders,
    name: '模具管理',
    links: [
      ['模具报修', 'give-repair/index'],
      ['模具维修', 'maintain/index'],
      ['模具点检', 'spot-execute/index'],
      ['点检异常处理', 'spot-handle/index'],
      ['模具保养', 'uphold-execute/index'],
      ['模具上架', 'put-shelf/index'],
      ['模具出库', 'stock-out/index'],
      ['模具入库', 'stock-in/index'],
    ],
  })
  return {}
}

/** Moulds of the factory: their repairs, checks, upkeep and store. */
export const moulds = [menu, mouldLookups, mouldRepairs, spotChecks, mouldUpkeep, mouldStore]
