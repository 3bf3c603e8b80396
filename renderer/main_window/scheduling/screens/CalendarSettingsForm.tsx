/*
 * Lets the user switch calendars on and off and pick the default one, saving each change as it is
 * made, without a submit button. The component draws both sections from the accounts, while
 * useCalendarChoice owns the chosen keys, sends the saves and reverts what is refused. Calendars
 * are handled as string keys inside the form and parsed back to objects only for the request.
 * Unavailable accounts appear in the first section with a retry and are left out of the default
 * choice.
 */
import { useRef, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { CalendarAccount, CalendarSettings, Id, ProviderCalendar } from '~/api/index.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { Column, type ColumnProps } from '~/ui/layout/Column.tsx'
import { Radio, RadioGroup } from '~/ui/radio/Radio.tsx'
import { Switch } from '~/ui/switch/Switch.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { SettingsSection } from '../../core/page/SettingsPage.tsx'
import { UnavailableAccountItem } from '../../integrations/UnavailableAccountItem.tsx'
import { useUpdateCalendarSettings } from '../calendarHooks.ts'
import { calendarKey, parseCalendarKey, readyCalendars } from '../calendars.ts'
import { useAccountLabel } from '../useAccountLabel.ts'

export interface CalendarSettingsFormProps {
  workspaceId: Id
  accounts: CalendarAccount[]
  /** As they were when the page opened: later ones don't change what the form shows. */
  settings: CalendarSettings
  onRetryAccounts: () => void
}

export function CalendarSettingsForm({ workspaceId, accounts, settings, onRetryAccounts }: CalendarSettingsFormProps) {
  const { t } = useLingui()
  // The starting settings go in once; from here on, what the switches and radios show comes from
  // this hook's state.
  const { selected, primary, toggle, choosePrimary } = useCalendarChoice(workspaceId, settings)
  return (
    <>
      <SettingsSection
        title={t`Calendars to use`}
        description={t`Choose which calendars Tavrin checks for your meetings and availability.`}
      >
        {accounts.map((account) => (
          <CalendarAccountGroup key={account.integration_id} account={account}>
            {account.state === 'unavailable' ? (
              <UnavailableAccountItem size="lg" account={account} onRetry={onRetryAccounts} />
            ) : (
              account.calendars.map((calendar) => {
                // The same key identifies the row, is looked up in `selected` and is passed to
                // `toggle`, so it has to come from calendarKey in each place.
                const key = calendarKey(calendar)
                const { name } = calendar
                return (
                  <Item key={key} size="lg">
                    <CalendarText calendar={calendar} />
                    <ItemActions>
                      <Switch
                        checked={selected.includes(key)}
                        onCheckedChange={(on) => toggle(key, on)}
                        aria-label={t`Use ${name} in Tavrin`}
                      />
                    </ItemActions>
                  </Item>
                )
              })
            )}
          </CalendarAccountGroup>
        ))}
      </SettingsSection>
      {readyCalendars(accounts).length > 0 && (
        <SettingsSection
          title={t`Default calendar`}
          description={t`Scheduled tasks assigned to you are added to this calendar.`}
        >
          <RadioGroup
            value={primary}
            onValueChange={choosePrimary}
            aria-label={t`Default calendar`}
            style={styles.accounts}
          >
            {accounts
              .filter(({ state }) => state !== 'unavailable')
              .map((account) => (
                <CalendarAccountGroup key={account.integration_id} role="group" account={account}>
                  {account.calendars.map((calendar) => (
                    <DefaultCalendarRow key={calendarKey(calendar)} calendar={calendar} />
                  ))}
                </CalendarAccountGroup>
              ))}
          </RadioGroup>
        </SettingsSection>
      )}
    </>
  )
}

/**
 * Comparing strings avoids comparing calendar objects by identity. The Set drops a calendar that
 * is listed twice, which would otherwise be sent twice with each save.
 */
const selectedIn = (settings: CalendarSettings) => [...new Set(settings.selected_calendars.map(calendarKey))]
const primaryIn = ({ primary_calendar }: CalendarSettings) => (primary_calendar ? calendarKey(primary_calendar) : '')

/**
 * Removes the key before adding it, so switching on twice leaves no duplicate: ['a', 'b'] with 'a'
 * on gives ['b', 'a']. Switching off a key that isn't there changes nothing. The input array is
 * left as it was, as React state must be.
 */
const switched = (keys: string[], key: string, on: boolean) => {
  const others = keys.filter((other) => other !== key)
  return on ? [...others, key] : others
}

/**
 * Each change is shown and saved at once, and taken back when it is refused. As each save has all of them, a later one may
 * still bring it: the last answer tells what is stored.
 */
function useCalendarChoice(workspaceId: Id, settings: CalendarSettings) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync } = useUpdateCalendarSettings(workspaceId)
  // The initialisers run on the first render only, so a later `settings` prop doesn't overwrite
  // what the user has chosen.
  const [selected, setSelected] = useState(() => selectedIn(settings))
  const [primary, setPrimary] = useState(() => primaryIn(settings))
  // Counts the saves started. A ref, because a running save must read the newest count after its
  // await, not the one from its own render.
  const saves = useRef(0)

  // Each request carries the full selection and the default, so a caller passes both even when
  // only one has changed. `undo` must revert just that caller's change, since others may have been
  // made by the time it runs.
  async function save(keys: string[], primaryKey: string, failureTitle: string, undo: () => void) {
    saves.current += 1
    const number = saves.current
    try {
      const stored = await mutateAsync({
        path: { workspace_id: workspaceId },
        body: {
          selected_calendars: keys.map(parseCalendarKey),
          primary_calendar: primaryKey ? parseCalendarKey(primaryKey) : null,
        },
      })
      // Only the answer to the newest save may set the state. Switch on A, then B: the first
      // answer may hold A alone and would flip B off again, but its number 1 no longer equals 2,
      // so it is skipped.
      if (number !== saves.current) return
      setSelected(selectedIn(stored))
      setPrimary(primaryIn(stored))
    } catch (error) {
      // Runs even when a newer save has started, unlike the update after a success, so each
      // refused change is reported and taken back by itself.
      undo()
      showFailure(failureTitle, error)
    }
  }

  // What was changed since a refused change stays.
  const toggle = (key: string, on: boolean) => {
    // Worked out before setting the state because the request needs the same list at once, and the
    // new state is readable only after the next render.
    const next = switched(selected, key, on)
    setSelected(next)
    // The undo starts from what is shown at that time. With A and B switched on and A refused,
    // ['a', 'b'] becomes ['b'], so B stays.
    void save(next, primary, t`Couldn't update calendars`, () => setSelected((shown) => switched(shown, key, !on)))
  }
  const choosePrimary = (key: string) => {
    // Without a key, the save would send null and clear the stored default.
    if (!key) return
    setPrimary(key)
    // Goes back to the earlier default only if the refused one is still shown. After X, Y is
    // chosen and refused: X returns. If Z was picked meanwhile, Z stays.
    void save(selected, key, t`Couldn't update default calendar`, () =>
      setPrimary((shown) => (shown === key ? primary : shown)),
    )
  }
  return { selected, primary, toggle, choosePrimary }
}

interface CalendarAccountGroupProps extends Pick<ColumnProps, 'role' | 'children'> {
  account: CalendarAccount
}

/**
 * The spread comes after role="list", so the radio section can turn the column into a "group". The
 * aria-label comes last and can't be replaced by a caller.
 */
function CalendarAccountGroup({ account, ...group }: CalendarAccountGroupProps) {
  const label = useAccountLabel()(account)
  return (
    <div {...stylex.props(styles.account)}>
      <Text variant="label3" color="textTertiary" truncate>
        {label}
      </Text>
      <Column role="list" gap="sm" {...group} aria-label={label} />
    </div>
  )
}

const CalendarText = ({ calendar: { name, timezone } }: { calendar: ProviderCalendar }) => (
  <ItemContent>
    <ItemTitle>{name}</ItemTitle>
    <ItemDescription>{timezone}</ItemDescription>
  </ItemContent>
)

function DefaultCalendarRow({ calendar }: { calendar: ProviderCalendar }) {
  const { t } = useLingui()
  const { name, can_manage_events } = calendar
  // A calendar the user can manage is rendered as a label, so a click anywhere on the row picks
  // its radio. Otherwise the radio is disabled, the text is dimmed and a tooltip gives the reason.
  return (
    // oxlint-disable-next-line jsx-a11y/label-has-associated-control -- the radio goes into it
    <Item size="lg" role={undefined} render={can_manage_events ? <label /> : undefined}>
      <Radio
        value={calendarKey(calendar)}
        disabled={!can_manage_events}
        aria-label={t`Set ${name} as the default calendar`}
      />
      <div {...stylex.props(styles.text, !can_manage_events && styles.dimmed)}>
        <CalendarText calendar={calendar} />
      </div>
      {!can_manage_events && (
        <ItemActions>
          <InfoTooltip
            label={t`Why is this calendar disabled?`}
            content={t`You can only add events to calendars you manage.`}
          />
        </ItemActions>
      )}
    </Item>
  )
}

const styles = stylex.create({
  accounts: { gap: spacing.lg },
  account: { display: 'flex', flexDirection: 'column', gap: spacing.xs, minWidth: 0 },
  text: { display: 'flex', flexGrow: 1, minWidth: 0 },
  dimmed: { opacity: 0.55 },
})
