import { createBackend, lost, refuse, type Backend, type BackendAnswer } from '@backend/index'
import { answerInPage } from '@backend/inPage'
import { afterEach, beforeEach } from 'vitest'
import { toast } from '@/kit/notices/toast'
import { restartAt } from '@/kit/pages/stack'
import { storage } from '@/kit/storage'
import { startApp } from '@/start'
import { forgetUser, signInAs, type Account } from './signInAs'

export interface TestApp {
  backend: Backend
  /** Opens an address as a menu names it; signs in first, unless asked for nobody. */
  open(address: string, account?: Account | null): Promise<void>
  /** Holds back the answers to the calls that end so, and whose body or query contains `which`, until the given function is called. */
  hold(ending: string, which?: string): () => void
  /** The next call that ends so fails. */
  failOnce(ending: string): void
  /** The next call that ends so takes effect, but its answer is lost. */
  loseOnce(ending: string): void
  /** The same, and so is all that follows, until the given function is called. */
  loseFrom(ending: string): () => void
}

/** Gives each test of a file the whole app with a backend of its own. */
export function useApp(): TestApp {
  let started = false
  let release = () => {}
  const app = {
    backend: createBackend(),
    async open(address: string, account: Account | null = 'standard') {
      if (account) {
        storage.set('launchFlag', true)
        await signInAs(account)
      }
      app.backend.calls.splice(0)
      // What was told before would pass for an answer to what comes next.
      toast('')
      if (started) return restartAt(address)
      started = true
      document.body.innerHTML = '<div id="app"></div>'
      // As an entry of the app's own, which may say everything.
      history.replaceState({}, '')
      await startApp(address)
    },
    hold(ending: string, which = '') {
      const { backend } = app
      const { handle } = backend
      let give = () => {}
      const given = new Promise<void>(resolve => (give = resolve))
      backend.handle = async call => {
        if (call.path.endsWith(ending) && JSON.stringify(call.body ?? call.query).includes(which)) await given
        return handle(call)
      }
      return give
    },
    failOnce(ending: string) {
      const { backend } = app
      const { handle } = backend
      backend.handle = async call => {
        if (!call.path.endsWith(ending)) return handle(call)
        backend.handle = handle
        return refuse(500, '服务繁忙') as BackendAnswer
      }
    },
    loseOnce(ending: string) {
      const { backend } = app
      const { handle } = backend
      backend.handle = async call => {
        const answer = await handle(call)
        if (!call.path.endsWith(ending)) return answer
        backend.handle = handle
        return lost
      }
    },
    loseFrom(ending: string) {
      const { backend } = app
      const { handle } = backend
      backend.handle = async call => {
        const answer = await handle(call)
        if (!call.path.endsWith(ending)) return answer
        backend.handle = async () => lost
        return lost
      }
      return () => (backend.handle = handle)
    },
  }
  beforeEach(() => {
    app.backend = createBackend()
    release = answerInPage(app.backend)
  })
  afterEach(() => {
    release()
    forgetUser()
    // What was told in one test would stand on the screen of the next.
    toast('')
  })
  return app
}
