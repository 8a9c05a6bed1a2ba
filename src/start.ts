import { createApp } from 'vue'
import App from './App.vue'
import { whenSessionEnds } from './api/session'
import { user } from './api/user'
import { currentUser } from './api/userInfo'
import { toast } from './kit/notices/toast'
import { readAddress } from './kit/pages/address'
import { setScreenFolders } from './kit/pages/screens'
import { openAbove, startPages, topPage } from './kit/pages/stack'
import { Refused } from './kit/refused'
import { storage } from './kit/storage'
import { tables } from './tables'
import { tabs, workbench } from './tabs'

setScreenFolders(tables)

const launch = '/pages/launch/index'
const login = '/pages/login/index'
const openToAll = [launch, login, '/pages/launch/policy', '/pages/launch/guide']

/** An address opened directly leads to its page with the workbench below, or to the sign-in when nobody is signed in. */
function firstPages(address: string): { first: string; above?: string } {
  const { path } = readAddress(address || launch)
  if (openToAll.includes(path)) return { first: path }
  if (!storage.get('token')) return { first: login }
  return tabs.some(tab => tab.address === path) ? { first: path } : { first: workbench, above: address }
}

/** One line for the developer's log; the user sees nothing, and the app runs on. */
function logError(error: unknown, tag = '', where = '') {
  if (error instanceof Refused) return
  console.error(`组件${tag}发生错误：${error instanceof Error ? error.message : String(error)}, ${where}`, error)
}

let asking = false

/** Opens the sign-in above the pages. Several calls find out at once that it is needed: the first one does it. */
async function askToSignIn() {
  if (asking || topPage.value?.path === login) return
  asking = true
  const { userId } = currentUser()
  user.resetToken()
  toast('登录已过期，请重新登录')
  // A page that is just being opened or left comes first.
  while ((await openAbove(login, { again: userId })) && topPage.value?.path !== login)
    await new Promise(resolve => setTimeout(resolve, 100))
  asking = false
}

whenSessionEnds(() => void askToSignIn())

/** Starts the app with the screen of an address, as menus write it. */
export async function startApp(address: string) {
  const app = createApp(App)
  app.config.errorHandler = (error, component, where) =>
    logError(error, component?.$options.__name ?? component?.$options.name, where)
  window.addEventListener('unhandledrejection', event => {
    if (event.reason instanceof Refused) event.preventDefault()
  })
  await startPages({ tabs: tabs.map(tab => tab.address), ...firstPages(address) })
  app.mount('#app')
  return app
}
