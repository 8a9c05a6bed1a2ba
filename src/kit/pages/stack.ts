import { computed, shallowReactive, type Component } from 'vue'
import { withTimeout } from '@/utils/withTimeout'
import { trackCall } from '../notices/loading'
import { showError } from '../notices/toast'
import { wasRemovedByUpdate } from '../update'
import { readAddress, writeAddress, type Query } from './address'
import { leaveApp, push, rewrite, startHistory, travel, wayOut } from './history'
import { findScreen, type Screen } from './screens'

interface PendingResult {
  event: string
  answer?: unknown
  resolve: (answer: unknown) => void
}

export interface Page {
  id: number
  path: string
  query: Query
  screen: Screen
  /** The component of the screen, if its code loads quickly: the page is then drawn at once, and not empty first. */
  body?: Component
  /** Results that the page expects from the pages opened above it. */
  pendingResults: PendingResult[]
  /**
   * Handlers that the back key calls before it closes the page, the latest first. Each returns whether it had something to close.
   */
  backHandlers: (() => boolean)[]
  /** Whether the page is opening another one or closing. Meanwhile its further moves are ignored. */
  isMoving: boolean
  /** Whether another page is about to replace it on the screen. */
  isBeingReplaced: boolean
  /** When the page appeared. Undefined while it is hidden or its code is loading. */
  shownSince?: number
}

export interface Result {
  event: string
  payload?: unknown
}

/** The open pages, the first one at the bottom. A covered page keeps its state and its scroll position. */
const stack = shallowReactive<Page[]>([])
/** Tabs that were shown before. They stay alive beside the stack. */
const tabs = shallowReactive<Page[]>([])
let tabPaths: string[] = []
let lastPageId = 0

export const topPage = computed<Page | undefined>(() => stack[stack.length - 1])
/** All pages in the document. Their order never changes, since a moved element loses its scroll position. */
export const livingPages = computed(() => [...tabs, ...stack.filter(page => !tabs.includes(page))])
/** Path of the tab that is shown, if no page covers it. */
export const openTab = computed(() => (stack.length === 1 && tabs.includes(stack[0]) ? stack[0].path : undefined))

const addressOf = (page: Page) => writeAddress(page.path, page.query)

/**
 * Errors of browsers, the build and `withTimeout` for a file that could not be loaded. Any other error comes from the code of a
 * loaded file.
 */
const notLoaded = /dynamically imported module|importing a module|preload CSS|too late/i

/** The screen of an address. Undefined if there is none, which the user is told. */
async function screenOf(path: string) {
  try {
    const screen = await withTimeout(20_000, findScreen(path))
    if (!screen) showError('暂无此页面')
    return screen
  } catch (error) {
    console.error(error)
    if (!(await wasRemovedByUpdate())) showError(notLoaded.test(String(error)) ? '网络连接失败，请检查网络' : '页面加载失败')
  }
}

async function makePage(address: string, from?: Page, query?: Query): Promise<Page | undefined> {
  const target = readAddress(address, from?.path, query)
  const screen = await trackCall(screenOf(target.path))
  if (!screen) return
  const body = await withTimeout(100, screen.load()).catch(() => undefined)
  return {
    id: ++lastPageId,
    ...target,
    screen,
    body: body?.default,
    pendingResults: [],
    backHandlers: [],
    isMoving: false,
    isBeingReplaced: false,
  }
}

/** Saves a result for the pages that wait for it. Each gets it when it is shown again, however the user returns to it. */
export function storeResult({ event, payload }: Result) {
  for (const { pendingResults } of stack) for (const wait of pendingResults) if (wait.event === event) wait.answer = payload
}

/** Closes all pages above the given depth, and passes the results to the page that is shown again. */
function closeAbove(depth: number, result?: Result) {
  stack.splice(depth + 1)
  if (result) storeResult(result)
  for (const wait of stack[depth].pendingResults.splice(0)) wait.resolve(wait.answer)
}

/** Closes the topmost popup or panel of a page. Returns false if there is none. */
export const closeLayer = (page: Page) => [...page.backHandlers].reverse().some(close => close())

/** Handles the back key: it first closes a popup on the page, and does nothing on a page that is already closing. */
async function handleUserMove(to: number) {
  const topIndex = stack.length - 1
  const page = stack[topIndex]
  if (to > topIndex || page.isMoving || closeLayer(page)) await travel(topIndex)
  else if (to !== wayOut) closeAbove(to)
  else if (topIndex === 0) leaveApp()
  else {
    await travel(0)
    closeAbove(0)
  }
}

/**
 * Runs a move of a page, such as opening another one. Does nothing while another move is running, or once the page is covered or
 * closed.
 */
async function move(page: Page, action: () => Promise<boolean | void>, isBeingReplaced = true): Promise<boolean> {
  if (page !== topPage.value || page.isMoving) return true
  Object.assign(page, { isMoving: true, isBeingReplaced })
  try {
    return (await action()) !== false
  } finally {
    Object.assign(page, { isMoving: false, isBeingReplaced: false })
  }
}

/** The existing tab with the address of the page, else the page itself as a new tab. */
function tabOf(page: Page) {
  const existingTab = tabs.find(tab => tab.path === page.path)
  if (!existingTab) tabs.push(page)
  return existingTab ?? page
}

async function becomeFirst(page: Page) {
  const firstPage = tabPaths.includes(page.path) ? tabOf(page) : page
  await travel(0)
  closeAbove(0)
  stack.splice(0, 1, firstPage)
  rewrite(addressOf(firstPage))
}

/** Opens a page above the given one; a tab closes all others. Returns false if there is no such page. */
export function openPage(from: Page, address: string, query?: Query, wait?: PendingResult) {
  return move(from, async () => {
    const page = await makePage(address, from, query)
    if (!page) return false
    // Meanwhile everything may have started anew, such as with the sign-in.
    if (from !== topPage.value) return
    if (tabPaths.includes(page.path)) return becomeFirst(page)
    // Returns from the way out, if the user has taken it and nothing was behind it.
    await travel(stack.length - 1)
    if (wait) from.pendingResults.push(wait)
    push(addressOf(page))
    stack.push(page)
  })
}

/** Opens a page above the current one. */
export const openAbove = (address: string, query?: Query) => openPage(topPage.value!, address, query)

/** Replaces the page by another one, or by a new instance of the same. */
export function replacePage(from: Page, address: string, query?: Query) {
  return move(from, async () => {
    const page = await makePage(address, from, query)
    if (!page) return false
    // Meanwhile everything may have started anew, such as with the sign-in.
    if (from !== topPage.value) return
    if (tabPaths.includes(page.path)) return becomeFirst(page)
    await travel(stack.length - 1)
    stack.splice(-1, 1, page)
    rewrite(addressOf(page))
  })
}

/**
 * Removes a field from the address of a page once it is handled, so that it is not handled again when the app starts with this
 * page.
 */
export function forgetField(page: Page, field: string) {
  delete page.query[field]
  const change = async () => {
    await travel(stack.length - 1)
    rewrite(addressOf(page))
  }
  return move(page, change, false)
}

/** Whether the page was opened from the page of that address. */
export const isAbove = (page: Page, address: string) =>
  stack[stack.indexOf(page) - 1]?.path === readAddress(address, page.path).path

/** Closes the page, or several from it downwards. `delay`: time for the user to read a message first. */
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

/** Closes all pages and tabs, and starts again with one page. */
export async function restartAt(address: string, query?: Query) {
  const page = await makePage(address, undefined, query)
  if (!page) return
  tabs.splice(0)
  await becomeFirst(page)
}

/** Shows the first page, and above it the one with whose address the app was opened. */
export async function startPages(options: { tabs: string[]; first: string; above?: string }) {
  tabPaths = options.tabs
  let page = await makePage(options.first)
  // Without a network there is no page yet on which the user could try again.
  while (!page) {
    await new Promise(resolve => setTimeout(resolve, 3000))
    page = await makePage(options.first)
  }
  // Both pages are added at once: one that is covered from the start loads nothing.
  const above = options.above && (await makePage(options.above, page))
  startHistory(addressOf(page), to => void handleUserMove(to))
  stack.push(tabPaths.includes(page.path) ? tabOf(page) : page)
  if (!above) return
  push(addressOf(above))
  stack.push(above)
}
