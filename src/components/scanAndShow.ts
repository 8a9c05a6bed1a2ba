import { scanCode } from '@/kit/device'
import { toast } from '@/kit/notices/toast'

/** Reads any code and says what it holds. */
export async function scanAndShow() {
  const text = await scanCode()
  if (text) toast(text, { duration: 2000 })
}
