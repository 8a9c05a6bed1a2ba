/*
 * Keeps the list of safety checks, fills it with five examples, and provides the functions that
 * read and test them. A check holds one entry for each visit to a place, and an entry stores ids
 * and codes only for places, items, categories and levels. The names are looked up in the
 * catalogue when a reply is built, so the catalogue must be the one that the ids came from.
 */
import type { Ids } from '../../ids'
import { colleaguesOf, type Person } from '../../people'
import { timeText } from '../../records'
import { factories } from '../../warehouse/places'
import { samplePaths, fileAddress } from '../files'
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

/** Results for one place, as sent by the app. */
export interface EntryBody {
  addressId: string
  img?: string
  remark?: string
  projects?: Item[]
}

interface Entry extends EntryBody {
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

/**
 * Results can be changed only in these two statuses. A returned check is open again, so that it
 * can be corrected and submitted once more.
 */
export const isOpen = ({ status }: Check) => status === 'CHECKING' || status === 'RETURNED'

/** The safety checks of the tenant, newest first. */
export function createChecks({ newId }: Ids, { places, categories, problems }: Catalogue, people: Person[]) {
  // The author and the time come after the body, so fields of the same name in a request can't
  // replace them.
  const entry = (body: EntryBody, user: Person, hoursAgo = 0): Entry => ({
    id: newId('recordAddress'),
    ...body,
    createdBy: user.realName,
    createTime: timeText(hoursAgo),
  })

  /** An entry with the names that the service adds to it. */
  function entryView(check: Check, { projects = [], ...stored }: Entry) {
    const place = places.find(({ id }) => id === stored.addressId)!
    // A problem that was added freely has no projectId, so its projectName stays undefined. The
    // same goes for the category and level names of a normal item.
    return {
      ...stored,
      recordId: check.id,
      addressName: place.addressName,
      addressCode: place.addressCode,
      imgUrl: stored.img ? fileAddress(stored.img) : null,
      projects: projects.map(item => ({
        ...item,
        projectName: place.items.find(({ projectId }) => projectId === item.projectId)?.projectName,
        problemCategoryName: categories.find(({ id }) => id === item.problemCategoryId)?.problemCategoryName,
        problemLevelName: problemLevels.find(({ enCode }) => enCode === item.problemLevelCode)?.fullName,
      })),
    }
  }
  const isBad = ({ projects = [] }: EntryBody) => projects.some(({ recordResult }) => recordResult === 'ABNORMAL')
  // The details are left out and reduced to one result: a single abnormal item in one place makes
  // the whole check ABNORMAL.
  const view = ({ details, ...check }: Check) => ({
    ...check,
    facName: factories.find(({ code }) => code === check.facCode)?.name,
    recordResult: details.some(isBad) ? 'ABNORMAL' : 'NORMAL',
  })

  const colleagues = colleaguesOf(people)
  /** Creates a check of two places by a colleague. The second place has a problem. */
  const createCheck = (status: string, first: number, hoursAgo: number): Check => {
    // Counts from the end of the list. With three colleagues, 0 gives the last, 4 the middle one
    // and 2 the first. There must be at least one colleague.
    const user = colleagues.at(-1 - (first % colleagues.length))!
    // The check takes its factory from the first place, so both places must belong to the same
    // one. A start of 12 gives the two places of F2, but 11 would mix F1 and F2.
    const [firstPlace, secondPlace] = places.slice(first, first + 2)
    // The description becomes checkResult, the field that faultOf and the replies use. The status
    // belongs to the catalogue's problem and would be wrong in a result.
    const { problemDesc: checkResult, status: _, ...problem } = problems[first % problems.length]
    const normalResult = ({ projectId }: { projectId: string }) => ({ projectId, recordResult: 'NORMAL' })
    const violators = { violatorsList: [people[0].id], violatorsName: people[0].realName }
    const problemResult = { ...problem, checkResult, ...violators, recordResult: 'ABNORMAL' }
    // The second entry is dated 0.2 hours, or 12 minutes, after the first.
    return {
      id: newId('safetyCheck'),
      facCode: firstPlace.facCode,
      status,
      createdBy: user.realName,
      createTime: timeText(hoursAgo),
      details: [
        entry({ addressId: firstPlace.id, projects: firstPlace.items.map(normalResult) }, user, hoursAgo),
        entry(
          {
            addressId: secondPlace.id,
            img: samplePaths['划伤位置.png'],
            remark: '已通知班组长',
            projects: [...secondPlace.items.map(normalResult), problemResult],
          },
          user,
          hoursAgo - 0.2,
        ),
      ],
    }
  }
  // The ages rise from 2 to 75 hours to keep the newest check first. New checks must therefore be
  // put at the front.
  const checks = [
    createCheck('CHECKING', 0, 2),
    createCheck('RETURNED', 2, 26),
    createCheck('CONFIRMING', 4, 30),
    createCheck('CONFIRMED', 6, 51),
    createCheck('CONFIRMED', 12, 75),
  ]

  // This is the list itself, not a copy. Callers must add and remove checks in place, or findCheck
  // would go on searching the old list.
  return {
    checks,
    entry,
    entryView,
    view,
    findCheck: (id?: string) => checks.find(check => check.id === id),
    /** Error message for incomplete results, else false. */
    faultOf: ({ projects = [] }: EntryBody) =>
      projects.some(
        item =>
          (item.recordResult === 'ABNORMAL' || !item.projectId) &&
          !(item.checkResult && item.problemCategoryId && item.problemLevelCode && item.violatorsName),
      ) && '问题信息不完整',
  }
}
