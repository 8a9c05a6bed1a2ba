import type { Factory } from '../../factory'
import type { Person } from '../../people'
import { workshops } from '../../production/machines'

export const worker = ({ account, realName }: Person) => ({ employeeNo: account, name: realName })

/** The people of production, and whoever has signed in. */
export const workersFor = ({ people }: Pick<Factory, 'people'>, user: Person) =>
  [user, ...people.filter(({ organizeName, id }) => organizeName === '生产部' && id !== user.id)].map(worker)

/** The workers of each workshop, under its code and name. */
export const inWorkshops = (...workers: ReturnType<typeof worker>[][]) =>
  Object.fromEntries(workshops.map(({ workshopCode, workshopName }, at) => [`${workshopCode}#${workshopName}`, workers[at]]))
