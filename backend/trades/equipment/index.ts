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
    const ownFolder = { _arvelin: '_arvelin/kzrceam', vantrel: 'vantrel/kzriem', lumbrisk: 'lumbrisk/kzriem' }[edition]
    return [account, ownFolder ?? 'kzream']
  }),
) as Record<Edition, string>
const names = accounts.map(({ account }) => account)
const arvelinEditions = names.filter(name => name.startsWith('arvelin'))
const otherEditions = names.filter(name => !arvelinEditions.includes(name))

const menu: Trade = ({ links }) => {
  links.push({
    module: 'eam',
    folders,
    name: '设备管理',
    links: [
      ['设备台账', 'deviceList/index'],
      ['设备统计', 'mainCount/index', ...otherEditions],
      ['点检记录', 'record/check', ...otherEditions],
      ['维修记录', 'record/repair', ...otherEditions],
      // arvelin has its own pages for the list of devices only.
      ['设备统计', '/kzream/mainCount/index', ...arvelinEditions],
      ['点检记录', '/kzream/record/check', ...arvelinEditions],
      ['维修记录', '/kzream/record/repair', ...arvelinEditions],
      ['设备监控', 'equipmentMonitor/index', 'vantrel', 'lumbrisk'],
    ],
  })
  return {}
}

/** Devices of the factory: their list, checks, upkeep, repairs, statistics and monitoring. */
export const equipment = [menu, deviceLedger, deviceWork, deviceRepairs, equipmentStatistics, equipmentMonitor]
