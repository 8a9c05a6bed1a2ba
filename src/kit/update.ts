import { within } from '@/utils/within'
import { askUser } from './notices/dialog'

/**
 * Each build names its files anew, and an update takes the old ones from the server. An app that was open meanwhile gets no
 * further file until it starts again.
 */
async function isOutdated() {
  const script = document.querySelector('script[type="module"][src^="/assets/"]')?.getAttribute('src')
  if (!script) return false
  const start = await fetch('/', { cache: 'no-store' })
  return start.ok && !(await start.text()).includes(script)
}

let checking: Promise<boolean> | undefined

/**
 * For a file of the app that did not come: whether an update took it away. Then the user is asked to start again, since what
 * was typed would be lost.
 */
export function updateTookIt(): Promise<boolean> {
  checking ??= within(5000, isOutdated())
    .catch(() => false)
    .then(outdated => {
      checking = undefined
      if (outdated) void askToRestart()
      return outdated
    })
  return checking
}

async function askToRestart() {
  if (await askUser('应用已更新，重新打开后才能继续使用。未提交的内容会丢失，现在重新打开吗？')) location.reload()
}

/** Pages are not all that is loaded late: calendars, the camera and the print view are too. */
export const watchForUpdates = () => window.addEventListener('vite:preloadError', () => void updateTookIt())
