import { useEffect, useEffectEvent, useRef, type KeyboardEvent } from 'react'

/** As the browser does, but for a form whose button is disabled. */
function submitByEnter(event: KeyboardEvent<HTMLFormElement>): void {
  const { key, target, currentTarget: form, nativeEvent, defaultPrevented } = event
  if (key !== 'Enter' || nativeEvent.isComposing || defaultPrevented) return
  if (!(target instanceof HTMLInputElement) || !form.contains(target)) return
  event.preventDefault()
  form.requestSubmit()
}

/** For a form that can't be sent yet: whoever asks for it meanwhile has it sent as soon as it can be. */
export function useSubmitOnceReady(isWaiting: boolean, send: () => void) {
  const isWanted = useRef(false)
  const submit = () => {
    isWanted.current = isWaiting
    if (!isWaiting) send()
  }
  const submitWanted = useEffectEvent(() => isWanted.current && submit())
  useEffect(() => void (!isWaiting && submitWanted()), [isWaiting])
  return { onFormSubmit: submit, onKeyDown: isWaiting ? submitByEnter : undefined }
}
