import { scanCode } from '@/kit/device'
import { toast } from '@/kit/notices/toast'

/** Scans any code and shows its content. */
export async function scanAndShow() {
  const text = await scanCode()
  if (text) toast(text, { duration: 2000 })
}
