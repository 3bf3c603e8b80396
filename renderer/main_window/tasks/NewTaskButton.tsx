import { useEffect } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { Button, type ButtonProps } from '~/ui/button/Button.tsx'
import { DIALOG, isFree } from '~/ui/focus/keyPlaces.ts'

/** Where nobody writes or chooses anything: a page and its buttons, and its tasks. */
const AROUND = ':is(body, main, [role=status], [data-scroller], [data-active], button:not([role]))'
const ON_PAGE = `${AROUND}:not(${DIALOG} *, aside *), [data-task], [data-task] *`

function pressByLetter(event: KeyboardEvent): void {
  if (event.key.toLowerCase() !== 'c' || !isFree(event) || !(event.target as Element).matches(ON_PAGE)) return
  event.preventDefault()
  document.querySelector<HTMLElement>('[data-key=C]')?.click()
}

/** Its letter presses it wherever the keyboard is on its page. */
export function NewTaskButton(props: ButtonProps) {
  const { t } = useLingui()
  useEffect(() => {
    document.addEventListener('keydown', pressByLetter)
    return () => document.removeEventListener('keydown', pressByLetter)
  }, [])
  return (
    <Button size="sm" Icon={PlusIcon} data-key="C" data-hint={t`New task`} {...props}>
      {t`New task`}
    </Button>
  )
}
