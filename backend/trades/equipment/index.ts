import { accounts, type Edition } from '../../accounts'
import type { Trade } from '../../factory'
import { deviceLedger } from './devices'
import { equipmentMonitor } from './monitor'
import { deviceRepairs } from './repairs'
import { equipmentStatistics } from './statistics'
import { deviceWork } from './work'

/** Most editions use the pages of the standard one. */
const folders = Object.fromEntries(
  accounts.map(({ account, folder }) => {
    const [edition] = folder.split('/')
    const own = { _arvelin: '_arvelin/kzrceam', vantrel: 'vantrel/kzriem', lumbrisk: 'lumbrisk/kzriem' }[edition]
    return [account, own ?? 'kzream']
  }),
) as Record<Edition, string>
const names = accounts.map(({ account }) => account)
const arvelin = names.filter(name => name.startsWith('arvelin'))
const others = names.filter(name => !arvelin.includes(name))

const menu: Trade = ({ links }) => {
  links.push({
    module: 'eam',
    folders,
    name: '设备管理',
    links: [
      ['设备台账', 'deviceList/index'],
      ['设备统计', 'mainCount/index', ...others],
      ['点检记录', 'record/check', ...others],
      ['维修记录', 'record/repair', ...others],
      // Arvelin has pages of its own for the devices alone.
      ['设备统计', '/kzream/mainCount/index', ...arvelin],
      ['点检记录', '/kzream/record/check', ...arvelin],
      ['维修记录', '/kzream/record/repair', ...arvelin],
      ['设备监控', 'equipmentMonitor/index', 'vantrel', 'lumbrisk'],
    ],
  })
  return {}
}

/** The devices of the factory: their ledger, the checks, upkeep and repairs, and what machines tell of themselves. */
export const equipment = [menu, deviceLedger, deviceWork, deviceRepairs, equipmentStatistics, equipmentMonitor]
