import type { PurchasePower } from '@/business/purchasing/records'
import { useReply } from '@/kit/reply'
import { service } from './service'

/** What the tenant lets its buyers do. Where that does not come, they keep to what was ordered. */
export function usePurchasePower() {
  const power = useReply<PurchasePower>(async () => (await service.purchasePower()).data, {})
  void power.ask()
  return power
}
