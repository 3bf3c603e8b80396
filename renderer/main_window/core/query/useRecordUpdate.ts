import type { ReadStored } from '~/ui/field/TextSaver.ts'
import { useFailureToast } from '../errors/useFailureToast.ts'

export interface RecordUpdateOptions<Item, Body> {
  failureTitle: string
  send: (body: Body) => Promise<Item>
  /** Reads the record as it is by now. */
  read: () => Promise<Item>
  isPending: boolean
}

/** An update that reports its own failure, also when the component is gone by then. */
export function useRecordUpdate<Item extends { description: string | null }, Body>({
  failureTitle,
  send,
  read,
  isPending,
}: RecordUpdateOptions<Item, Body>) {
  const showFailure = useFailureToast()

  async function told<Answer>(answer: Promise<Answer>): Promise<Answer> {
    try {
      return await answer
    } catch (error) {
      showFailure(failureTitle, error)
      throw error
    }
  }

  /** Rejects when the change was refused, for a field that keeps its text then. */
  const save = (body: Body) => told(send(body))

  function update(body: Body, { onSuccess }: { onSuccess?: () => void } = {}): void {
    save(body).then(onSuccess, () => undefined)
  }

  const readDescription: ReadStored = async (quietly) => (await (quietly ? read() : told(read()))).description ?? ''

  return { update, save, readDescription, isPending }
}
