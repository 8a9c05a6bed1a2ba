import { ignoreRefusal } from '@/kit/refused'

/** Nobody notices a wait that is shorter. */
const short = 300
/** Nobody waits for a further look at what he saw just now. Longer, and what a colleague stores meanwhile would be replaced unseen. */
const holds = 2000

/**
 * Before an inspector sends what he has found, the service is asked whether a colleague has changed it, and that some hundred times a day.
 * Where it answers slowly, `look` asks while he types, without a word to him. At the tap an answer then counts that still holds, or is
 * no older than another one would take. Each says whether he sees what the service has. `asksAtTap`: where the service is fast, it is
 * asked then all the same.
 */
export function lookAhead(look: () => Promise<boolean>, asksAtTap = false) {
  let takes = 0
  let seenAt = -Infinity
  let open: Promise<boolean> | undefined
  const age = () => Date.now() - seenAt
  const isSeen = () => age() <= (asksAtTap && takes <= short ? takes : Math.max(takes, holds))

  async function follow(answer: Promise<boolean>) {
    const askedAt = Date.now()
    const mine = answer.catch(error => {
      ignoreRefusal(error)
      return false
    })
    open = mine
    const isSame = await mine
    // Only the newest one counts.
    if (open !== mine) return isSame
    open = undefined
    takes = Date.now() - askedAt
    seenAt = isSame ? Date.now() : -Infinity
    return isSame
  }

  return {
    /** The page itself has asked. */
    follow,
    /** He types. */
    begin: () => void (takes > short && !open && age() > holds / 2 && follow(look())),
    /** He taps. False: something has changed, or it could not be found out. */
    async isDone() {
      if (!isSeen()) await open
      return isSeen() || follow(look())
    },
  }
}
