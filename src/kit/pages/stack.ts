import { computed, shallowReactive, type Component } from 'vue'
import { within } from '@/utils/within'
import { duringLoading } from '../notices/loading'
import { refuse } from '../notices/toast'
import { updateTookIt } from '../update'
import { readAddress, writeAddress, type Query } from './address'
import { leaveApp, push, rewrite, startHistory, travel, wayOut } from './history'
import { findScreen, type Screen } from './screens'

interface Wait {
  event: string
  answer?: unknown
  resolve: (answer: unknown) => void
}

export interface Page {
  id: number
  path: string
  query: Query
  screen: Screen
  /** The screen's component, when its code was at hand: then it is drawn at once, with no empty page before it. */
  body?: Component
  /** Results that this page waits for, from the pages opened above it. */
  waits: Wait[]
  /** What the back key closes before the page, the latest first. Each says whether it had something to close. */
  layers: (() => boolean)[]
  /** Opening another page or being left: until that is done, further moves of this page are ignored. */
  moving: boolean
  /** Another page is about to take its place on the screen. */
  isLeft: boolean
  /** Nothing: it is out of sight, or its code is still on its way. */
  shownSince?: number
}

export interface Result {
  event: string
  payload?: unknown
}

/** The open pages, the first one at the bottom; a page below keeps its state and its scroll position. */
const stack = shallowReactive<Page[]>([])
/** The tabs that were shown stay alive beside the stack. */
const tabs = shallowReactive<Page[]>([])
let tabPaths: string[] = []
let pagesMade = 0

export const topPage = computed<Page | undefined>(() => stack[stack.length - 1])
/** In an order that never changes for two pages, since moving an element loses its scroll position. */
export const livingPages = computed(() => [...tabs, ...stack.filter(page => !tabs.includes(page))])
/** The tab that is shown with no page above it. */
export const openTab = computed(() => (stack.length === 1 && tabs.includes(stack[0]) ? stack[0].path : undefined))

const addressOf = (page: Page) => writeAddress(page.path, page.query)

/** What browsers, the build and `within` say of a file that did not come. All else went wrong in a file that did. */
const notLoaded = /dynamically imported module|importing a module|preload CSS|too late/i

/** The screen of an address; without one the user is told why. */
async function screenOf(path: string) {
  try {
    const screen = await within(20_000, findScreen(path))
    if (!screen) refuse('暂无此页面')
    return screen
  } catch (error) {
    console.error(error)
    if (!(await updateTookIt())) refuse(notLoaded.test(String(error)) ? '网络连接失败，请检查网络' : '页面加载失败')
  }
}

async function makePage(address: string, from?: Page, query?: Query): Promise<Page | undefined> {
  const target = readAddress(address, from?.path, query)
  const screen = await duringLoading(screenOf(target.path))
  if (!screen) return
  const body = await within(100, screen.load()).catch(() => undefined)
  return { id: ++pagesMade, ...target, screen, body: body?.default, waits: [], layers: [], moving: false, isLeft: false }
}

/** Keeps a result for the pages that wait for it. Each gets it when it shows again, whichever way that comes about. */
export function keepResult({ event, payload }: Result) {
  for (const { waits } of stack) for (const wait of waits) if (wait.event === event) wait.answer = payload
}

/** Closes all pages above the given depth and answers the page that shows again. */
function closeAbove(depth: number, result?: Result) {
  stack.splice(depth + 1)
  if (result) keepResult(result)
  for (const wait of stack[depth].waits.splice(0)) wait.resolve(wait.answer)
}

/** Closes the latest thing that lies on the page, if there is one. */
export const closeLayer = (page: Page) => [...page.layers].reverse().some(close => close())

/** The back key: it closes what lies on the page first, and a page that is being left takes no second one. */
async function userMoved(to: number) {
  const top = stack.length - 1
  const page = stack[top]
  if (to > top || page.moving || closeLayer(page)) await travel(top)
  else if (to !== wayOut) closeAbove(to)
  else if (top === 0) leaveApp()
  else {
    await travel(0)
    closeAbove(0)
  }
}

/** Runs one move of a page. Without effect while another is under way or once the page is covered or left. */
async function move(page: Page, action: () => Promise<boolean | void>, isLeft = true): Promise<boolean> {
  if (page !== topPage.value || page.moving) return true
  Object.assign(page, { moving: true, isLeft })
  try {
    return (await action()) !== false
  } finally {
    Object.assign(page, { moving: false, isLeft: false })
  }
}

/** The tab of that address as it was left, or the new page as its tab. */
function tabOf(page: Page) {
  const living = tabs.find(tab => tab.path === page.path)
  if (!living) tabs.push(page)
  return living ?? page
}

async function becomeFirst(page: Page) {
  const first = tabPaths.includes(page.path) ? tabOf(page) : page
  await travel(0)
  closeAbove(0)
  stack.splice(0, 1, first)
  rewrite(addressOf(first))
}

/** Opens a page above the given one; a tab closes all others. False: there is no such page. */
export function openPage(from: Page, address: string, query?: Query, wait?: Wait) {
  return move(from, async () => {
    const page = await makePage(address, from, query)
    if (!page) return false
    // Meanwhile everything may have started anew, such as with the sign-in.
    if (from !== topPage.value) return
    if (tabPaths.includes(page.path)) return becomeFirst(page)
    // The way out was taken, but nothing lay behind it.
    await travel(stack.length - 1)
    if (wait) from.waits.push(wait)
    push(addressOf(page))
    stack.push(page)
  })
}

/** Opens a page above whatever is shown. */
export const openAbove = (address: string, query?: Query) => openPage(topPage.value!, address, query)

/** Puts another page, or the same one built anew, in the place of this one. */
export function replacePage(from: Page, address: string, query?: Query) {
  return move(from, async () => {
    const page = await makePage(address, from, query)
    if (!page) return false
    if (tabPaths.includes(page.path)) return becomeFirst(page)
    await travel(stack.length - 1)
    stack.splice(-1, 1, page)
    rewrite(addressOf(page))
  })
}

/** Takes a field out of the page's address: what it asked for is done, and not wanted again when the app starts with this page. */
export function forgetField(page: Page, field: string) {
  delete page.query[field]
  const change = async () => {
    await travel(stack.length - 1)
    rewrite(addressOf(page))
  }
  return move(page, change, false)
}

/** Whether the page was opened from that address. */
export const isAbove = (page: Page, address: string) =>
  stack[stack.indexOf(page) - 1]?.path === readAddress(address, page.path).path

/** Closes the page, or several from it downwards, after a time in which the user reads how it went. */
export function leavePage(page: Page, pages = 1, result?: Result, delay = 0) {
  return move(page, async () => {
    if (delay) await new Promise(resolve => setTimeout(resolve, delay))
    // Meanwhile everything may have started anew, such as with the sign-in.
    if (page !== topPage.value) return
    const depth = Math.max(0, stack.length - 1 - pages)
    await travel(depth)
    closeAbove(depth, result)
  })
}

/** Closes everything, the tabs too, and starts again with one page. */
export async function restartAt(address: string, query?: Query) {
  const page = await makePage(address, undefined, query)
  if (!page) return
  tabs.splice(0)
  await becomeFirst(page)
}

/** Shows the first page, and another one above it when the app was opened with that one's address. */
export async function startPages(options: { tabs: string[]; first: string; above?: string }) {
  tabPaths = options.tabs
  let page = await makePage(options.first)
  // Without a network there is nothing yet to tap again.
  while (!page) {
    await new Promise(resolve => setTimeout(resolve, 3000))
    page = await makePage(options.first)
  }
  // Both at once: a page that is covered from the start asks for nothing.
  const above = options.above && (await makePage(options.above, page))
  startHistory(addressOf(page), to => void userMoved(to))
  stack.push(tabPaths.includes(page.path) ? tabOf(page) : page)
  if (!above) return
  push(addressOf(above))
  stack.push(above)
}
