import { createBackend, lost, refuse, type Backend, type BackendAnswer, type BackendCall } from '@backend/index'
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

/** Answers the calls that end so in place of the backend; `ask` gives what that would have answered. Gives what ends it. */
export function answerFor(
  { backend }: Pick<TestApp, 'backend'>,
  ending: string,
  answer: (ask: () => Promise<BackendAnswer>, call: BackendCall) => Promise<BackendAnswer>,
) {
  const { handle } = backend
  backend.handle = call => (call.path.endsWith(ending) ? answer(() => handle(call), call) : handle(call))
  return () => void (backend.handle = handle)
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
      let give = () => {}
      const given = new Promise<void>(resolve => (give = resolve))
      answerFor(app, ending, async (ask, call) => {
        if (JSON.stringify(call.body ?? call.query).includes(which)) await given
        return ask()
      })
      return give
    },
    failOnce(ending: string) {
      const end = answerFor(app, ending, async () => {
        end()
        return refuse(500, '服务繁忙') as BackendAnswer
      })
    },
    loseOnce(ending: string) {
      const end = answerFor(app, ending, async ask => {
        await ask()
        end()
        return lost
      })
    },
    loseFrom(ending: string) {
      const { backend } = app
      return answerFor(app, ending, async ask => {
        await ask()
        backend.handle = async () => lost
        return lost
      })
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
