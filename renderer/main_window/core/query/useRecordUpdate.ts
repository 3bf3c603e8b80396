import type { ReadStored } from '~/ui/field/TextSaver.ts'
import { useFailureToast } from '../errors/useFailureToast.ts'

export interface RecordUpdateOptions<Item, Body> {
  failureTitle: string
  send: (body: Body) => Promise<Item>
  /** Reads the record as it is by now. */
  read: () => Promise<Item>
  isPending: boolean
}

type TextsOf<Item> = { [Name in keyof Item]: Item[Name] extends string | null ? Name : never }[keyof Item]

/** An update that reports its own failure, also when the component is gone by then. */
export function useRecordUpdate<Item, Body>({ failureTitle, send, read, isPending }: RecordUpdateOptions<Item, Body>) {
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

  /** For the field that shows this text. */
  const readText =
    (name: TextsOf<Item>): ReadStored =>
    async (quietly) =>
      ((await (quietly ? read() : told(read())))[name] as string | null) ?? ''

  return { update, save, readText, isPending }
}
