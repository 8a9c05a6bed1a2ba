import { createApp } from 'vue'
import App from './App.vue'
import { whenSessionEnds, whenUserChanges } from './api/session'
import { user } from './api/user'
import { isAnotherUser, isSameUser } from './api/userInfo'
import { openQuestion } from './kit/notices/dialog'
import { openChoice } from './kit/notices/pickOne'
import { refuse } from './kit/notices/toast'
import { readAddress, writeAddress } from './kit/pages/address'
import { findScreen, setScreenFolders } from './kit/pages/screens'
import { leavePage, openAbove, restartAt, startPages, topPage } from './kit/pages/stack'
import { Refused } from './kit/refused'
import { storage } from './kit/storage'
import { tables } from './tables'
import { person, tabs, workbench } from './tabs'

setScreenFolders(tables)

const launch = '/pages/launch/index'
const login = '/pages/login/index'
const firstDay = ['/pages/launch/policy', '/pages/launch/guide']
const openToAll = [launch, login, ...firstDay]

const isSignedIn = () => !!storage.get('token')

/**
 * What only the app itself may say of a page. In a link of others it could put the buttons of one approval below another
 * document, or enter goods without a tap.
 */
const ownFields = ['applyType', 'isApproval', 'scanBatchInfo']

/** The entries of the app's own pages have a state, which stays when the browser loads them anew. */
function withoutForeignFields(address: string) {
  if (history.state) return address
  const { path, query } = readAddress(address)
  for (const field of ownFields) delete query[field]
  return writeAddress(path, query)
}

/** An address opened directly leads to its page with the workbench below, or to the sign-in when nobody is signed in. */
function firstPages(opened: string): { first: string; above?: string } {
  const address = withoutForeignFields(opened || launch)
  const { path } = readAddress(address)
  // Whoever has seen them goes on from there, also when the browser still stands on one of them.
  if (firstDay.includes(path) && storage.get('launchFlag')) return { first: launch }
  if (openToAll.includes(path)) return { first: path }
  if (!isSignedIn()) return { first: login }
  return tabs.some(tab => tab.address === path) ? { first: path } : { first: workbench, above: address }
}

/** One line for the developer's log; the user sees nothing, and the app runs on. */
function logError(error: unknown, tag = '', where = '') {
  if (error instanceof Refused) return
  console.error(`组件${tag}发生错误：${error instanceof Error ? error.message : String(error)}, ${where}`, error)
}

/** What is asked on a page would lie above the sign-in, and be answered by the next user. */
function interrupt(text: string) {
  openQuestion.value?.answer(false)
  openChoice.value?.answer()
  refuse(text, { duration: 2500 })
}

let asking = false

/** Opens the sign-in above the pages. Several calls find out at once that it is needed: the first one does it. */
async function askToSignIn() {
  if (asking || topPage.value?.path === login) return
  asking = true
  user.expire()
  interrupt('登录已过期，请重新登录')
  const again = user.userInfo.value.userId ?? ''
  // A page that is just being opened or left comes first.
  while (!isSignedIn() && (await openAbove(login, { again })) && topPage.value?.path !== login)
    await new Promise(resolve => setTimeout(resolve, 100))
  asking = false
}

let following = false

/** Another window of the device has signed in or out: nothing of another user may stay here, and the same one goes on. */
async function followUser() {
  if (following) return
  following = true
  while (isAnotherUser()) {
    user.follow()
    interrupt(isSignedIn() ? '登录帐号已切换' : '已退出登录')
    await restartAt(isSignedIn() ? workbench : login)
  }
  user.follow()
  const page = topPage.value
  if (page?.path === login && isSignedIn() && isSameUser(String(page.query.again), user.userInfo.value.userId))
    await leavePage(page)
  following = false
}

whenSessionEnds(() => void askToSignIn())
whenUserChanges(() => void followUser())

/** Starts the app with the screen of an address, as menus write it. */
export async function startApp(address: string) {
  const app = createApp(App)
  app.config.errorHandler = (error, component, where) =>
    logError(error, component?.$options.__name ?? component?.$options.name, where)
  window.addEventListener('unhandledrejection', event => {
    if (event.reason instanceof Refused) event.preventDefault()
  })
  window.addEventListener('storage', () => void followUser())
  // First, so that the wait for the first page shows.
  app.mount('#app')
  await startPages({ tabs: tabs.map(tab => tab.address), ...firstPages(address) })
  // Signing out has to work without a network.
  void findScreen(person)
    .then(screen => screen?.load())
    .catch(console.info)
  return app
}
