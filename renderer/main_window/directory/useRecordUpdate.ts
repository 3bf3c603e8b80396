import { useLingui } from '@lingui/react/macro'
import { useFailureToast } from '../core/errors/useFailureToast.ts'

/** An update that reports its own failure, also when the component is gone by then. */
export function useRecordUpdate<Body>(
  kind: 'contact' | 'company',
  send: (body: Body) => Promise<unknown>,
  isPending: boolean,
) {
  const { t } = useLingui()
  const showFailure = useFailureToast()

  /** Rejects when the change was refused, for a field that keeps its text then. */
  async function save(body: Body): Promise<void> {
    try {
      await send(body)
    } catch (error) {
      showFailure(kind === 'contact' ? t`Couldn't update contact` : t`Couldn't update company`, error)
      throw error
    }
  }

  function update(body: Body, { onSuccess }: { onSuccess?: () => void } = {}): void {
    save(body).then(onSuccess, () => undefined)
  }
  return { update, save, isPending }
}
