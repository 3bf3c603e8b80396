/*
 * Shows the ways to sign in and follows the one that has been chosen until it ends. A click goes
 * to `signIn` in `useSignIn`, which sets `pendingProvider`, and from that one value come the text,
 * the spinner, the disabled buttons and the cancel button. Cancelling only aborts the signal; the
 * screen returns to rest when the store's promise settles. Success changes nothing here, as
 * `RootAuthGate` replaces this screen when the status changes.
 */
import { useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { EnvelopeSimpleIcon } from '@phosphor-icons/react/EnvelopeSimple'
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { SignInProvider } from '~/bridge/index.ts'
import { AuthorizationCanceledError } from '~/bridge/signInErrors.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors } from '~/ui/tokens.stylex'
import { useAnalytics } from '../analytics/useAnalytics.ts'
import { useFailureToast } from '../errors/useFailureToast.ts'
import { useLanguage } from '../locale/locale.ts'
import { TitledWindow } from '../window/TitledWindow.tsx'
import { useAuthStore } from './context.tsx'
import { ProviderLogo, type BrandedProvider } from './ProviderLogo.tsx'

/**
 * The leading slash starts from the root, so a path in the configured base is dropped. `new URL`
 * throws on a missing or malformed base, and this module then fails to load.
 */
const TERMS_URL = new URL('/terms', import.meta.env.PERSONAL_APP_URL).href
const PRIVACY_URL = new URL('/privacy', import.meta.env.PERSONAL_APP_URL).href

export function SignInScreen() {
  const { t } = useLingui()
  const { pendingProvider, signIn, cancel } = useSignIn()
  // The part that the three branded buttons have in common.
  const button = { pendingProvider, onSignIn: signIn }

  return (
    <TitledWindow>
      <Column fill="vertical" align="center" justify="center" paddingInline="xl" paddingBlock="xl">
        <Column gap="xl3" style={styles.content}>
          <Column gap="md" align="center">
            <Text as="h1" variant="heading1" color="textPrimary" align="center">
              <Trans>Let's get to work</Trans>
            </Text>
            <Text as="p" variant="body1" color="textSecondary" align="center" aria-live="polite">
              {pendingProvider
                ? t`Finish signing in from your browser.`
                : t`New here? Signing in creates your account.`}
            </Text>
          </Column>
          <Column gap="md">
            <SignInProviderButton provider="google" label={t`Continue with Google`} {...button} />
            <SignInProviderButton provider="microsoft" label={t`Continue with Microsoft`} {...button} />
            <SignInProviderButton provider="apple" label={t`Continue with Apple`} {...button} />
            <Button
              variant="outline"
              size="lg"
              fullWidth
              Icon={EnvelopeSimpleIcon}
              loading={pendingProvider === 'password'}
              disabled={pendingProvider !== undefined}
              onClick={() => void signIn('password')}
            >
              <Trans>Continue with email</Trans>
            </Button>
            {/* Its place is kept, or the buttons would jump under the pointer. */}
            <Button variant="ghost" fullWidth onClick={cancel} style={!pendingProvider && styles.unseen}>
              <Trans>Cancel sign-in</Trans>
            </Button>
          </Column>
          <Text as="p" variant="body3" color="textTertiary" align="center">
            <Trans>
              By continuing you agree to Tavrin's{' '}
              <a href={TERMS_URL} {...stylex.props(styles.link)}>
                Terms
              </a>{' '}
              and{' '}
              <a href={PRIVACY_URL} {...stylex.props(styles.link)}>
                Privacy Policy
              </a>
              .
            </Trans>
          </Text>
        </Column>
      </Column>
    </TitledWindow>
  )
}

/** One sign-in at a time, which goes on in the browser until it ends there or is cancelled here. */
function useSignIn() {
  const { t } = useLingui()
  const authStore = useAuthStore()
  const analytics = useAnalytics()
  const language = useLanguage()
  const showFailure = useFailureToast()
  // Undefined while no sign-in runs.
  const [pendingProvider, setPendingProvider] = useState<SignInProvider>()
  // A ref, since cancelling needs the controller of the moment and a change of it needs no new
  // render.
  const running = useRef<AbortController>(null)

  // Relies on the disabled buttons to keep a second call out: it would replace `running`, and the
  // first sign-in could no longer be cancelled.
  async function signIn(provider: SignInProvider): Promise<void> {
    // Read before the state changes, because disabling the pressed button can take the focus from
    // it.
    const pressed = document.activeElement
    setPendingProvider(provider)
    // Captured at the press, so attempts that are cancelled or fail are counted too.
    analytics.capture('account:login_start', { auth_provider: provider })
    const controller = new AbortController()
    running.current = controller
    try {
      await authStore.signIn(provider, language, { signal: controller.signal })
    } catch (error) {
      // Whoever cancelled knows it already, so only other failures are shown.
      if (!(error instanceof AuthorizationCanceledError)) showFailure(t`Couldn't sign in`, error)
    } finally {
      running.current = null
      // The DOM has to be up to date before the focus is looked at. With a batched update the
      // cancel button would still be visible here, and `lost` would come out false.
      flushSync(() => setPendingProvider(undefined))
      // The cancel button goes, and with it the keyboard's place.
      const lost = !document.activeElement?.checkVisibility({ visibilityProperty: true })
      // Hiding by `visibility` counts in `checkVisibility` only with the option above. Focus goes
      // back to the pressed button if it sits on something hidden or has fallen to the body; if
      // the user has moved it to another visible element, it stays there.
      if (pressed instanceof HTMLElement && (lost || document.activeElement === document.body)) pressed.focus()
    }
  }

  // With nothing running `cancel` does nothing. Otherwise `pendingProvider` stays set until
  // `signIn` reaches its `finally`.
  return { pendingProvider, signIn, cancel: () => running.current?.abort() }
}

interface SignInProviderButtonProps {
  provider: BrandedProvider
  label: string
  /**
   * The sign-in that runs from whichever button, not just from this one.
   */
  pendingProvider: SignInProvider | undefined
  onSignIn(provider: SignInProvider): Promise<void>
}

export function SignInProviderButton({ provider, label, pendingProvider, onSignIn }: SignInProviderButtonProps) {
  // With 'google' pending, Google's button shows the spinner in place of its logo, and the others
  // are merely disabled.
  const loading = pendingProvider === provider
  return (
    <Button
      variant="outline"
      size="lg"
      fullWidth
      loading={loading}
      disabled={pendingProvider !== undefined}
      onClick={() => void onSignIn(provider)}
    >
      {!loading && <ProviderLogo provider={provider} />}
      <span>{label}</span>
    </Button>
  )
}

/**
 * `visibility: hidden` also keeps the unseen cancel button from clicks and from the Tab key.
 */
const styles = stylex.create({
  content: { width: '100%', maxWidth: 380 },
  unseen: { visibility: 'hidden' },
  link: {
    color: { default: 'inherit', ':hover': colors.textPrimary },
    textUnderlineOffset: 2,
    borderRadius: 2,
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: 1,
  },
})
