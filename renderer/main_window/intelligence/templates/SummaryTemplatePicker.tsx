/*
 * Offers a menu for choosing the template of a summary, with a search, the default entry and
 * further actions. Typed text reaches the query after a delay, as `q`, and the templates found are
 * drawn by `TemplateEntries`, which also asks for more when its end is reached. The owner holds
 * the selection and hears of a choice through `onSelectTemplate`. Since typing runs ahead of the
 * query, results count as found only if they belong to the text in the field.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { FileTextIcon } from '@phosphor-icons/react/FileText'
import { SlidersHorizontalIcon } from '@phosphor-icons/react/SlidersHorizontal'
import * as stylex from '@stylexjs/stylex'
import type { SummaryTemplate } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'
import { Button } from '~/ui/button/Button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSearch,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { PopupEnd } from '~/ui/popover/PopupEnd.tsx'
import { useFirstMatch } from '~/ui/popover/useFirstMatch.ts'
import { useSearchKeys } from '~/ui/popover/useSearchKeys.ts'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { CutText } from '~/ui/text/CutText.tsx'
import { sizes, spacing } from '~/ui/tokens.stylex'
import { useDebouncedValue } from '../../core/useDebouncedValue.ts'
import { useSummaryTemplateOptions } from './useSummaryTemplateOptions.ts'

export interface SummaryTemplatePickerProps {
  /** Null is the default template. */
  selectedTemplate: Pick<SummaryTemplate, 'id' | 'title'> | null
  /**
   * Gets null when the default entry is chosen, otherwise the whole template.
   */
  onSelectTemplate: (template: SummaryTemplate | null) => void
  onManageTemplates: () => void
  /**
   * Without it, the menu has no entry to regenerate the summary.
   */
  onRegenerate?: () => void
  disabled?: boolean
}

/** Chooses the form of a summary. */
export function SummaryTemplatePicker({
  selectedTemplate,
  onSelectTemplate,
  onManageTemplates,
  onRegenerate,
  disabled = false,
}: SummaryTemplatePickerProps) {
  const { t } = useLingui()
  const [search, setSearch] = useState('')
  // Trimmed after the delay, so a space at either end leaves `q` as it was and starts no new
  // search.
  const q = useDebouncedValue(search).trim()
  // A closed menu asks for no templates.
  const [open, setOpen] = useState(false)
  const { settled, ...options } = useSummaryTemplateOptions(q, { enabled: open })
  // `settled` alone may still speak of the previous text. If the results for "pl" are there and
  // the user types "pla", `q` remains "pl" during the delay: the query is settled, but the texts
  // differ, so nothing counts as found. Once `q` is "pla", `settled` decides.
  const isFound = settled && q === search.trim()
  const onKeyDown = useSearchKeys(isFound)
  // `searched` stays empty until the results fit the text in the field, so that `useFirstMatch`
  // isn't given a text whose templates are still to come.
  return (
    <DropdownMenu onOpenChange={setOpen}>
      <DropdownMenuTrigger
        disabled={disabled}
        render={
          <Button variant="outline" size="sm" Icon={FileTextIcon} IconEnd={CaretDownIcon} style={styles.trigger} />
        }
      >
        {selectedTemplate?.title ?? t`Default template`}
      </DropdownMenuTrigger>
      <DropdownMenuContent style={styles.menu}>
        <DropdownMenuSearch
          aria-busy={!isFound}
          value={search}
          onValueChange={setSearch}
          onKeyDown={onKeyDown}
          placeholder={t`Search templates`}
        />
        <TemplateEntries {...options} {...{ selectedTemplate, onSelectTemplate }} searched={isFound ? q : ''} />
        <DropdownMenuSeparator />
        {onRegenerate && (
          <DropdownMenuItem Icon={ArrowClockwiseIcon} onClick={onRegenerate}>{t`Regenerate summary`}</DropdownMenuItem>
        )}
        <DropdownMenuItem
          Icon={SlidersHorizontalIcon}
          onClick={onManageTemplates}
        >{t`Manage templates`}</DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * Derived from the hook's result, because the picker spreads everything but `settled` into these
 * props. What the hook adds later is therefore accepted here without a change.
 */
type TemplateEntriesProps = Pick<SummaryTemplatePickerProps, 'selectedTemplate' | 'onSelectTemplate'> &
  Omit<ReturnType<typeof useSummaryTemplateOptions>, 'settled'> & {
    /** The text that the templates were searched for, once they are there. */
    searched: string
  }

function TemplateEntries(props: TemplateEntriesProps) {
  const { templates, isPending, onEndReached, searched, selectedTemplate, onSelectTemplate } = props
  const { t } = useLingui()
  // Goes to the first template that was found. The default entry and the separately added
  // selection stand before it but aren't matches.
  const matchRef = useFirstMatch(searched)
  // The selected template may be on a page that isn't loaded yet, or not fit the search. It then
  // gets an entry of its own, so that the radio group still has an item for its value. That entry
  // has no handler, as choosing it again would change nothing.
  const isListed = templates.some(({ id }) => id === selectedTemplate?.id)
  // Null is the value of the default entry, so without a selection `?? null` checks that one.
  return (
    <div {...stylex.props(styles.list)}>
      <DropdownMenuRadioGroup value={selectedTemplate?.id ?? null}>
        <DropdownMenuRadioItem data-fixed value={null} onClick={() => onSelectTemplate(null)}>
          <Badge variant="neutral">{t`Default template`}</Badge>
        </DropdownMenuRadioItem>
        {selectedTemplate && !isListed && (
          <DropdownMenuRadioItem data-fixed value={selectedTemplate.id}>
            <CutText>{selectedTemplate.title}</CutText>
          </DropdownMenuRadioItem>
        )}
        {templates.map((template, index) => (
          <DropdownMenuRadioItem
            key={template.id}
            ref={index === 0 ? matchRef : undefined}
            value={template.id}
            onClick={() => onSelectTemplate(template)}
          >
            <CutText>{template.title}</CutText>
          </DropdownMenuRadioItem>
        ))}
      </DropdownMenuRadioGroup>
      {isPending && <Spinner aria-hidden style={styles.spinner} />}
      <PopupEnd loading={isPending} onEndReached={onEndReached} />
    </div>
  )
}

/**
 * The list takes what the window leaves after 130 pixels, but at least 100, and at most the shared
 * maximum. With 400 pixels available that is up to 270; with 200 it is 100, as the remaining 70
 * would be too few.
 */
const styles = stylex.create({
  trigger: { maxWidth: 'min(100%, 320px)' },
  menu: { width: 280 },
  // In a low window the search and the actions around it need their room as well.
  list: {
    maxHeight: `min(${sizes.popoverListMaxHeight}, max(100px, calc(var(--available-height) - 130px)))`,
    overflowY: 'auto',
  },
  spinner: { marginBlock: spacing.sm, marginInline: 'auto' },
})
