import { createBackend, lostAnswer, refuse, type Backend, type BackendAnswer, type BackendCall } from '@backend/index'
import { answerInPage } from '@backend/inPage'
import { afterEach, beforeEach } from 'vitest'
import { toast } from '@/kit/notices/toast'
import { readAddress } from '@/kit/pages/address'
import { findScreen } from '@/kit/pages/screens'
import { restartAt } from '@/kit/pages/stack'
import { storage } from '@/kit/storage'
import { startApp } from '@/start'
import { forgetUser, signInAs, type Account } from './signInAs'

export interface TestApp {
  backend: Backend
  /** Opens an address as it stands in a menu, after signing in as `account`. With null nobody is signed in. */
  open(address: string, account?: Account | null): Promise<void>
  /**
   * Delays the answers to calls whose path ends with `ending` and whose body or query contains `which`. Returns a function that
   * releases them.
   */
  hold(ending: string, which?: string): () => void
  /** Lets the next call with this ending fail. */
  failOnce(ending: string): void
  /** Lets the next call with this ending take effect, but loses its answer. */
  loseOnce(ending: string): void
  /** Like `loseOnce`, and loses all further answers until the returned function is called. */
  loseFrom(ending: string): () => void
}

/**
 * Answers the calls with this ending instead of the backend; `ask` gets the backend's own answer. Returns a function that ends
 * this.
 */
export function answerFor(
  { backend }: Pick<TestApp, 'backend'>,
  ending: string,
  answer: (ask: () => Promise<BackendAnswer>, call: BackendCall) => Promise<BackendAnswer>,
) {
  const { handle } = backend
  backend.handle = call => (call.path.endsWith(ending) ? answer(() => handle(call), call) : handle(call))
  return () => void (backend.handle = handle)
}

/** Gives each test of a file the whole app with its own backend. */
export function useApp(): TestApp {
  let isStarted = false
  let stopBackend = () => {}
  const app = {
    backend: createBackend(),
    async open(address: string, account: Account | null = 'standard') {
      if (account) {
        storage.set('launchFlag', true)
        await signInAs(account)
      }
      app.backend.calls.splice(0)
      // The app waits 20 seconds for the table of a page, and a test 30 seconds for its content. On a busy machine the first page
      // can take longer.
      const screen = await findScreen(readAddress(address).path).catch(() => undefined)
      await screen?.load().catch(() => undefined)
      // An earlier message would be taken for the answer to what comes next.
      toast('')
      if (isStarted) return restartAt(address)
      isStarted = true
      document.body.innerHTML = '<div id="app"></div>'
      // As a history entry of the app, whose address may have internal fields.
      history.replaceState({}, '')
      await startApp(address)
    },
    hold(ending: string, which = '') {
      let releaseAnswers = () => {}
      const released = new Promise<void>(resolve => (releaseAnswers = resolve))
      answerFor(app, ending, async (ask, call) => {
        if (JSON.stringify(call.body ?? call.query).includes(which)) await released
        return ask()
      })
      return releaseAnswers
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
        return lostAnswer
      })
    },
    loseFrom(ending: string) {
      const { backend } = app
      return answerFor(app, ending, async ask => {
        await ask()
        backend.handle = async () => lostAnswer
        return lostAnswer
      })
    },
  }
  beforeEach(() => {
    app.backend = createBackend()
    stopBackend = answerInPage(app.backend)
  })
  afterEach(() => {
    stopBackend()
    forgetUser()
    // A message of one test would still be visible in the next.
    toast('')
  })
  return app
}
