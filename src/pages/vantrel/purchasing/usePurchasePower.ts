import type { PurchasePower } from '@/business/purchasing/records'
import { useReply } from '@/kit/reply'
import { service } from './service'

/** Purchase settings of the tenant. If they cannot be loaded, no more than the ordered quantity is accepted. */
export function usePurchasePower() {
  const power = useReply<PurchasePower>(async () => (await service.purchasePower()).data, {})
  void power.ask()
  return power
}
