/*
 * Offers the interface's languages as radio entries in three forms: the bare entries, a menu with
 * its own button, and a submenu. Both menus draw the bare entries, so the list and its labels come
 * from one place. Nothing is stored here: the parent passes the current language in, a choice goes
 * out through `onValueChange`, and the mark moves once the parent passes the new value back.
 */
import { useLingui } from '@lingui/react/macro'
import { TranslateIcon } from '@phosphor-icons/react/Translate'
import type { Language } from '~/bridge/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSub,
  DropdownMenuSubContent,
  DropdownMenuSubTrigger,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { UI_LANGUAGE_LABELS, UI_LANGUAGES } from './languages.ts'

/** All three take `useLanguagePreference`'s value and setter. */
export interface LanguageChoiceProps {
  value: Language
  onValueChange: (language: Language) => void
}

/** The languages of the interface, inside any dropdown menu. */
export function LanguageRadioItems({ value, onValueChange }: LanguageChoiceProps) {
  // The labels are descriptors made outside the component, so `t` comes from the hook, which
  // renders the entries anew when the active language changes.
  const { t } = useLingui()
  return (
    <DropdownMenuRadioGroup value={value} onValueChange={onValueChange}>
      {UI_LANGUAGES.map((language) => (
        <DropdownMenuRadioItem key={language} value={language}>
          {t(UI_LANGUAGE_LABELS[language])}
        </DropdownMenuRadioItem>
      ))}
    </DropdownMenuRadioGroup>
  )
}

/** For pages without a frame, such as those before a workspace is chosen. */
export function LanguageMenu(props: LanguageChoiceProps) {
  const { t } = useLingui()
  // The visible text of the button is just the name of the current language, so `UnseenText` adds
  // what that name stands for.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        render={
          <Button variant="ghost" size="sm" Icon={TranslateIcon}>
            <UnseenText>{t`Language`}</UnseenText>
            {t(UI_LANGUAGE_LABELS[props.value])}
          </Button>
        }
      />
      <DropdownMenuContent align="end">
        <LanguageRadioItems {...props} />
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/** The same as an entry of another menu. */
export function LanguageSubmenu(props: LanguageChoiceProps) {
  const { t } = useLingui()
  // Unlike the button of `LanguageMenu`, this entry doesn't name the current language; the mark in
  // the opened list shows it.
  return (
    <DropdownMenuSub>
      <DropdownMenuSubTrigger Icon={TranslateIcon}>{t`Language`}</DropdownMenuSubTrigger>
      <DropdownMenuSubContent>
        <LanguageRadioItems {...props} />
      </DropdownMenuSubContent>
    </DropdownMenuSub>
  )
}
