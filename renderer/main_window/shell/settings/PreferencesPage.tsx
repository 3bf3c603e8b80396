/*
 * Lets the user set the interface language, the theme and how the app behaves on this computer.
 * Each section reads its current value through a hook and hands changes straight back to that
 * hook's setter, so there is no form and no save button. Theme and desktop settings go to the
 * desktop preferences store, while language has its own hook. The desktop section depends on the
 * platform, and one of its rows on there being a recorder.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import type { Language, Theme } from '~/bridge/index.ts'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { Switch } from '~/ui/switch/Switch.tsx'
import {
  useDesktopApp,
  useDesktopPreferences,
  useDesktopPreferencesStore,
  useRecorder,
} from '../../core/desktop/contexts.ts'
import { useHostChoice } from '../../core/desktop/useHostChoice.ts'
import { UI_LANGUAGE_LABELS, UI_LANGUAGES, useLanguagePreference } from '../../core/locale/languages.ts'
import { SettingsCard, SettingsPage, SettingsRow, SettingsSection } from '../../core/page/SettingsPage.tsx'

/**
 * Gives the order of the options. `satisfies` rejects an unknown theme but not a missing one; the
 * label record below is what fails to compile when a theme is added.
 */
const THEMES = ['system', 'light', 'dark'] as const satisfies Theme[]
const THEME_LABELS: Record<Theme, MessageDescriptor> = { system: msg`System`, light: msg`Light`, dark: msg`Dark` }

/**
 * Joins reading and writing of the theme. The setter doesn't wait for the store: the select shows
 * the new theme once the preferences themselves carry it.
 */
function useThemePreference() {
  const { theme } = useDesktopPreferences()
  const store = useDesktopPreferencesStore()
  return { theme, setTheme: (next: Theme) => void store.setTheme(next) }
}

interface ChoiceProps<Value> {
  value: Value
  onValueChange: (value: Value) => void
}

/**
 * Shared by both selects so that they look alike. `as const` keeps the literal types, as a plain
 * `string` wouldn't fit props that accept only certain words.
 */
const look = { size: 'sm', fullWidth: false, align: 'end' } as const

function InterfaceLanguageSelect(props: ChoiceProps<Language>) {
  const { t } = useLingui()
  // Translated during render, so the labels follow a change of language at once.
  const items = UI_LANGUAGES.map((value) => ({ value, label: t(UI_LANGUAGE_LABELS[value]) }))
  return <OptionSelect {...look} {...props} aria-label={t`Language`} items={items} />
}

function ThemeSelect(props: ChoiceProps<Theme>) {
  const { t } = useLingui()
  const items = THEMES.map((value) => ({ value, label: t(THEME_LABELS[value]) }))
  return <OptionSelect {...look} {...props} aria-label={t`Theme`} items={items} />
}

function PreferencesPage() {
  const { t } = useLingui()
  const { platform } = useDesktopApp()
  // On Linux the whole desktop section is left out, and its hooks don't run either.
  return (
    <SettingsPage title={t`Preferences`}>
      <GeneralPreferencesSection />
      <AppearancePreferencesSection />
      {platform !== 'linux' && <DesktopPreferencesSection />}
    </SettingsPage>
  )
}

function GeneralPreferencesSection() {
  const { t } = useLingui()
  const { language, changeLanguage } = useLanguagePreference()
  return (
    <SettingsSection title={t`General`}>
      <SettingsCard>
        <SettingsRow title={t`Language`} description={t`The language used across the app's interface.`}>
          <InterfaceLanguageSelect value={language} onValueChange={changeLanguage} />
        </SettingsRow>
      </SettingsCard>
    </SettingsSection>
  )
}

function AppearancePreferencesSection() {
  const { t } = useLingui()
  const { theme, setTheme } = useThemePreference()
  return (
    <SettingsSection title={t`Interface and theme`}>
      <SettingsCard>
        <SettingsRow title={t`Theme`} description={t`Choose a theme for Tavrin on this device.`}>
          <ThemeSelect value={theme} onValueChange={setTheme} />
        </SettingsRow>
      </SettingsCard>
    </SettingsSection>
  )
}

function DesktopPreferencesSection() {
  const { t } = useLingui()
  const preferences = useDesktopPreferences()
  const store = useDesktopPreferencesStore()
  // The hook pairs the stored value with the call that saves it. The switches use what it returns
  // rather than the preferences, so value and setter belong together.
  const [openAtLogin, setOpenAtLogin] = useHostChoice(preferences.openAtLogin, (open) => store.setOpenAtLogin(open))
  const [meetingDetection, setMeetingDetection] = useHostChoice(preferences.meetingDetection, (enabled) =>
    store.setMeetingDetection(enabled),
  )
  // Without a recorder the meeting row is hidden. Its hook above still runs, since hooks can't be
  // called conditionally.
  const recorder = useRecorder()
  return (
    <SettingsSection title={t`Desktop`}>
      <SettingsCard>
        <SettingsRow title={t`Open at login`} description={t`Start Tavrin when you sign in to this computer.`}>
          <Switch
            aria-label={t`Open at login`}
            checked={openAtLogin}
            onCheckedChange={(open) => void setOpenAtLogin(open)}
          />
        </SettingsRow>
        {recorder && (
          <SettingsRow title={t`Suggest recording meetings`} description={t`Get a prompt when a meeting starts.`}>
            <Switch
              aria-label={t`Suggest recording meetings`}
              checked={meetingDetection}
              onCheckedChange={(enabled) => void setMeetingDetection(enabled)}
            />
          </SettingsRow>
        )}
      </SettingsCard>
    </SettingsSection>
  )
}

export { PreferencesPage as component }
