import dayjs from 'dayjs'
import type { TemplateItem } from '@/business/equipment/records'
import { colleaguesOf, type Person } from '../people'
import { samplePaths } from '../trades/files'
import type { Device } from './devices'
import type { Work, WorkBook } from './work'

/** Time on a past day, `minutes` after midnight, but never in the future. */
function timeOf(daysAgo: number, minutes: number) {
  const plannedTime = dayjs().startOf('day').subtract(daysAgo, 'day').add(minutes, 'minute')
  return (plannedTime.isAfter(dayjs()) ? dayjs() : plannedTime).format('YYYY-MM-DD HH:mm:ss')
}

const values: Record<string, string> = { 液压站: '4.1', 冷却液: '7.5', 主轴温升: '12', 几何精度校准: '0.006', 张紧度: '12' }
const resultsOf = ({ items }: Work, isUnusual: boolean) =>
  items.map((item, at): TemplateItem => {
    if (item.doneType === '2') return { ...item, doneStatus: '1', doneMessage: values[item.project!] }
    return isUnusual && !at ? { ...item, doneStatus: '2', remark: '已通知维修' } : { ...item, doneStatus: '1' }
  })

const files = Object.entries(samplePaths).map(([fileName, filePath]) => ({ fileName, filePath }))
/** Typical faults of the first devices, in their order. */
const faults: [type: string, content: string][] = [
  ['1', '主轴高速运转时有异响，加工面出现振纹'],
  ['2', '液压站接头渗油，压力缓慢下降'],
  ['3', '开机后伺服报警，无法回零'],
  ['1', '皮带跑偏，边缘磨损'],
  ['3', '急停后无法复位，不能启动'],
  ['3', '扭矩达不到设定值，反复报警'],
  ['3', '压力传感器读数漂移'],
  ['1', '刀库换刀卡滞，需手动复位'],
  ['1', '砂轮主轴有异响，磨削面出现振纹'],
]

/**
 * Adds the work of the last weeks. Still open are today's checks of every other device, a missed check of yesterday, the last two
 * repairs and most of today's upkeep.
 */
export function addFirstWork({ plan, finish, report }: WorkBook, devices: Device[], people: Person[]) {
  const colleagues = colleaguesOf(people)
  const colleague = (at: number) => colleagues[at % colleagues.length]

  for (let daysAgo = 40; daysAgo >= 0; daysAgo--) {
    devices.forEach((device, at) => {
      const isMissed = daysAgo === 1 && !at
      if (daysAgo > 1 && (at + daysAgo) % 4) return
      const { realName } = colleague(at)
      const check = plan('check', device, realName, device.checkTemplate, timeOf(daysAgo, 480))
      if (isMissed || (!daysAgo && at % 2 === 0)) return
      const isUnusual = (at + daysAgo) % 7 === 3
      finish(check, realName, resultsOf(check, isUnusual), isUnusual ? files : [], timeOf(daysAgo, 485 + at * 6))
    })
    if (daysAgo % 5 === 0) {
      const at = daysAgo / 5
      const device = devices[at % devices.length]
      const [faultType, faultContent] = faults[at % faults.length]
      const repair = report(device, { faultType, faultContent, reportTime: timeOf(daysAgo, 540), reportBy: colleague(at).id })
      // The repairs reported today and five days ago are still open.
      if (daysAgo && daysAgo !== 5)
        repair.handling = {
          repairBy: `${colleague(at + 1).id},${colleague(at + 2).id}`,
          timeConsuming: '1.5',
          // The latest one was finished today, so that there is one in each month from its first day on.
          repairDate: timeOf(daysAgo === 10 ? 0 : daysAgo, 690),
          handleContent: '更换磨损件，重新调整后试运行正常',
          repairType: '1',
          sparePart: '轴承 6205 ×2',
          repairCost: '260',
          deviceFileList: files,
        }
    }
  }

  devices.forEach((device, at) => {
    for (const { template } of device.plans) {
      const { realName } = colleague(at + 1)
      const pastUpkeep = plan('upkeep', device, realName, template, timeOf(30, 600))
      finish(pastUpkeep, realName, resultsOf(pastUpkeep, at % 5 === 2), [], timeOf(30, 660 + at))
      const dueUpkeep = plan('upkeep', device, realName, template, timeOf(0, 600))
      if (at % 4 === 1) finish(dueUpkeep, realName, resultsOf(dueUpkeep, false), files, timeOf(0, 620 + at))
    }
  })
}
