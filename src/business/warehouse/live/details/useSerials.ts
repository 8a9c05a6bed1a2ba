import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { serials } from '../../links'

/** Returns a function that shows the serial numbers booked with a line. */
export function useSerials() {
  const { openPage } = usePage()
  return (serialNoStockVOList?: { serialNo: string }[] | null) =>
    serialNoStockVOList?.length
      ? openPage(serials, { serialNoStockVOList, flag: '0' })
      : showError('无关联的序列号', { duration: 3000 })
}
