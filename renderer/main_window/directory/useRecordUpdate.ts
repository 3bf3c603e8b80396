import { useLingui } from '@lingui/react/macro'
import { useFailureToast } from '../core/errors/useFailureToast.ts'

/** An update that reports its own failure. Whether it succeeded is known even when the component is gone by then. */
export function useRecordUpdate<Body>(
  kind: 'contact' | 'company',
  save: (body: Body) => Promise<unknown>,
  isPending: boolean,
) {
  const { t } = useLingui()
  const showFailure = useFailureToast()

  /** Gives whether the service has accepted it. */
  async function update(body: Body, { onSuccess }: { onSuccess?: () => void } = {}): Promise<boolean> {
    try {
      await save(body)
    } catch (error) {
      showFailure(kind === 'contact' ? t`Couldn't update contact` : t`Couldn't update company`, error)
      return false
    }
    onSuccess?.()
    return true
  }
  return { update, isPending }
}
