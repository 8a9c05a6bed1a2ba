import type { Ids } from '../../ids'
import { colleaguesOf, type Person } from '../../people'
import { timeText } from '../../records'
import { factories } from '../../warehouse/places'
import { samplePaths, shownFrom } from '../files'
import { problemLevels, type Catalogue } from './catalogue'

interface Item {
  projectId?: string
  recordResult?: string
  problemCategoryId?: string
  problemLevelCode?: string
  checkResult?: string
  violatorsName?: string
  index?: number
}

/** A place as it comes from the checker. */
export interface Sent {
  addressId: string
  img?: string
  remark?: string
  projects?: Item[]
}

interface Entry extends Sent {
  id: string
  createdBy: string
  createTime: string
}

export interface Check {
  id: string
  facCode: string
  status: string
  createdBy: string
  createTime: string
  details: Entry[]
}

export const isOpen = ({ status }: Check) => status === 'CHECKING' || status === 'RETURNED'

/** The safety checks of the tenant, newest first. */
export function createChecks({ newId }: Ids, { places, categories, problems }: Catalogue, people: Person[]) {
  const entry = (sent: Sent, user: Person, hoursAgo = 0): Entry => ({
    id: newId('recordAddress'),
    ...sent,
    createdBy: user.realName,
    createTime: timeText(hoursAgo),
  })

  /** What the service adds for whoever reads it. */
  function entryView(check: Check, { projects = [], ...stored }: Entry) {
    const place = places.find(({ id }) => id === stored.addressId)!
    return {
      ...stored,
      recordId: check.id,
      addressName: place.addressName,
      addressCode: place.addressCode,
      imgUrl: stored.img ? shownFrom(stored.img) : null,
      projects: projects.map(item => ({
        ...item,
        projectName: place.items.find(({ projectId }) => projectId === item.projectId)?.projectName,
        problemCategoryName: categories.find(({ id }) => id === item.problemCategoryId)?.problemCategoryName,
        problemLevelName: problemLevels.find(({ enCode }) => enCode === item.problemLevelCode)?.fullName,
      })),
    }
  }
  const isBad = ({ projects = [] }: Sent) => projects.some(({ recordResult }) => recordResult === 'ABNORMAL')
  const view = ({ details, ...check }: Check) => ({
    ...check,
    facName: factories.find(({ code }) => code === check.facCode)?.name,
    recordResult: details.some(isBad) ? 'ABNORMAL' : 'NORMAL',
  })

  const colleagues = colleaguesOf(people)
  /** A walk that some colleague has made: in its first place all was well, in the second one nearly. */
  const walked = (status: string, first: number, hoursAgo: number): Check => {
    const user = colleagues.at(-1 - (first % colleagues.length))!
    const [good, bad] = places.slice(first, first + 2)
    const { problemDesc: checkResult, status: _, ...problem } = problems[first % problems.length]
    const fine = ({ projectId }: { projectId: string }) => ({ projectId, recordResult: 'NORMAL' })
    const violators = { violatorsList: [people[0].id], violatorsName: people[0].realName }
    const found = { ...problem, checkResult, ...violators, recordResult: 'ABNORMAL' }
    return {
      id: newId('safetyCheck'),
      facCode: good.facCode,
      status,
      createdBy: user.realName,
      createTime: timeText(hoursAgo),
      details: [
        entry({ addressId: good.id, projects: good.items.map(fine) }, user, hoursAgo),
        entry(
          {
            addressId: bad.id,
            img: samplePaths['划伤位置.png'],
            remark: '已通知班组长',
            projects: [...bad.items.map(fine), found],
          },
          user,
          hoursAgo - 0.2,
        ),
      ],
    }
  }
  const checks = [
    walked('CHECKING', 0, 2),
    walked('RETURNED', 2, 26),
    walked('CONFIRMING', 4, 30),
    walked('CONFIRMED', 6, 51),
    walked('CONFIRMED', 12, 75),
  ]

  return {
    checks,
    entry,
    entryView,
    view,
    find: (id?: string) => checks.find(check => check.id === id),
    /** Why a place cannot be taken, if it cannot. */
    faultOf: ({ projects = [] }: Sent) =>
      projects.some(
        item =>
          (item.recordResult === 'ABNORMAL' || !item.projectId) &&
          !(item.checkResult && item.problemCategoryId && item.problemLevelCode && item.violatorsName),
      ) && '问题信息不完整',
  }
}
