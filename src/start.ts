import { createApp } from 'vue'
import App from './App.vue'
import { whenSessionEnds, whenUserChanges } from './api/session'
import { user } from './api/user'
import { isAnotherUser, isSameUser } from './api/userInfo'
import { openQuestion } from './kit/notices/dialog'
import { openChoice } from './kit/notices/pickOne'
import { showError } from './kit/notices/toast'
import { readAddress, writeAddress } from './kit/pages/address'
import { findScreen, setScreenFolders } from './kit/pages/screens'
import { leavePage, openAbove, restartAt, startPages, topPage } from './kit/pages/stack'
import { ReportedError } from './kit/reportedError'
import { storage } from './kit/storage'
import { tables } from './tables'
import { person, tabs, workbench } from './tabs'

setScreenFolders(tables)

const launch = '/pages/launch/index'
const login = '/pages/login/index'
const introPages = ['/pages/launch/policy', '/pages/launch/guide']
const publicPages = [launch, login, ...introPages]

const isSignedIn = () => !!storage.get('token')

/**
 * Fields that only the app itself may set. In a link from elsewhere they could show the buttons of one approval below another
 * document, or enter goods without a tap.
 */
const internalFields = ['applyType', 'isApproval', 'scanBatchInfo']

/** Removes the internal fields of an address from elsewhere. History entries of the app have a state, which survives a reload. */
function withoutForeignFields(address: string) {
  if (history.state) return address
  const { path, query } = readAddress(address)
  for (const field of internalFields) delete query[field]
  return writeAddress(path, query)
}

/**
 * The pages with which the app starts: the page of the address with the workbench below it, or the sign-in if nobody is signed
 * in.
 */
function firstPages(openedAddress: string): { first: string; above?: string } {
  const address = withoutForeignFields(openedAddress || launch)
  const { path } = readAddress(address)
  // A user who has seen the introduction goes on to the launch page, also if the browser is still on the introduction.
  if (introPages.includes(path) && storage.get('launchFlag')) return { first: launch }
  if (publicPages.includes(path)) return { first: path }
  if (!isSignedIn()) return { first: login }
  return tabs.some(tab => tab.address === path) ? { first: path } : { first: workbench, above: address }
}

/** Logs an error for the developers. The user sees nothing, and the app continues. */
function logError(error: unknown, tag = '', where = '') {
  if (error instanceof ReportedError) return
  console.error(`组件${tag}发生错误：${error instanceof Error ? error.message : String(error)}, ${where}`, error)
}

/** Closes open questions: they would cover the sign-in, and the next user could answer them. */
function interrupt(text: string) {
  openQuestion.value?.answer(false)
  openChoice.value?.answer()
  showError(text, { duration: 2500 })
}

let isAskingToSignIn = false

/** Opens the sign-in above the pages. Several calls may notice at once that it is needed: only the first opens it. */
async function askToSignIn() {
  if (isAskingToSignIn || topPage.value?.path === login) return
  isAskingToSignIn = true
  user.expire()
  interrupt('登录已过期，请重新登录')
  const previousUserId = user.userInfo.value.userId ?? ''
  // Tried again while another page is still opening or closing.
  while (!isSignedIn() && (await openAbove(login, { again: previousUserId })) && topPage.value?.path !== login)
    await new Promise(resolve => setTimeout(resolve, 100))
  isAskingToSignIn = false
}

let isFollowing = false

/**
 * Follows another window that has signed in or out: a new user must find nothing of the previous one here, while the same user
 * continues.
 */
async function followUser() {
  if (isFollowing) return
  isFollowing = true
  while (isAnotherUser()) {
    user.follow()
    interrupt(isSignedIn() ? '登录帐号已切换' : '已退出登录')
    await restartAt(isSignedIn() ? workbench : login)
  }
  user.follow()
  const page = topPage.value
  if (page?.path === login && isSignedIn() && isSameUser(String(page.query.again), user.userInfo.value.userId))
    await leavePage(page)
  isFollowing = false
}

whenSessionEnds(() => void askToSignIn())
whenUserChanges(() => void followUser())

/** Starts the app with the screen of an address, as menus write it. */
export async function startApp(address: string) {
  const app = createApp(App)
  app.config.errorHandler = (error, component, where) =>
    logError(error, component?.$options.__name ?? component?.$options.name, where)
  window.addEventListener('unhandledrejection', event => {
    if (event.reason instanceof ReportedError) event.preventDefault()
  })
  window.addEventListener('storage', () => void followUser())
  // Mounted first, so that the loading indicator for the first page is visible.
  app.mount('#app')
  await startPages({ tabs: tabs.map(tab => tab.address), ...firstPages(address) })
  // Loaded in advance, since signing out has to work without a network.
  void findScreen(person)
    .then(screen => screen?.load())
    .catch(console.info)
  return app
}
