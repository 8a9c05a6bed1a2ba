import { withTimeout } from '@/utils/withTimeout'
import { askUser } from './notices/dialog'

/**
 * Whether the server has a newer build than the one that is running. Each build has new file names, and an update removes the old
 * files: the running app cannot load any more of them until it starts again.
 */
async function isOutdated() {
  const script = document.querySelector('script[type="module"][src^="/assets/"]')?.getAttribute('src')
  if (!script) return false
  const start = await fetch('/', { cache: 'no-store' })
  return start.ok && !(await start.text()).includes(script)
}

let checking: Promise<boolean> | undefined

/**
 * Called when a file of the app could not be loaded. Returns whether an update has removed it. If so, the user is asked to
 * restart the app, since what was typed would be lost.
 */
export function wasRemovedByUpdate(): Promise<boolean> {
  checking ??= withTimeout(5000, isOutdated())
    .catch(() => false)
    .then(isOld => {
      checking = undefined
      if (isOld) void askToRestart()
      return isOld
    })
  return checking
}

async function askToRestart() {
  if (await askUser('应用已更新，重新打开后才能继续使用。未提交的内容会丢失，现在重新打开吗？')) location.reload()
}

/** Covers all files that are loaded later, not only pages: calendars, the camera and the print view, too. */
export const watchForUpdates = () => window.addEventListener('vite:preloadError', () => void wasRemovedByUpdate())
