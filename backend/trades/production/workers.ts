import type { Factory } from '../../factory'
import type { Person } from '../../people'
import { workshops } from '../../production/machines'

export const workerView = ({ account, realName }: Person) => ({ employeeNo: account, name: realName })

/** Workers whom a user can report for: the user first, then the production department. */
export const workersFor = ({ people }: Pick<Factory, 'people'>, user: Person) =>
  [user, ...people.filter(({ organizeName, id }) => organizeName === '生产部' && id !== user.id)].map(workerView)

/** Workers by workshop. Each key is the code and name of a workshop, such as "C01#装配车间". */
export const inWorkshops = (...workers: ReturnType<typeof workerView>[][]) =>
  Object.fromEntries(workshops.map(({ workshopCode, workshopName }, at) => [`${workshopCode}#${workshopName}`, workers[at]]))
