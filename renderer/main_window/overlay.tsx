import '~/ui/base.css'
import { createRoot } from 'react-dom/client'
import { i18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { Trans } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { MESSAGE_CATALOGS } from 'virtual:catalogues/pages'
import { colors, spacing } from '~/ui/tokens.stylex'
const styles = stylex.create({ a: { color: colors.brand, padding: spacing.md } })
i18n.load(MESSAGE_CATALOGS)
i18n.activate('vi')
createRoot(document.getElementById('root')!).render(
  <I18nProvider i18n={i18n}>
    <p {...stylex.props(styles.a)}>
      <Trans>Blocked by</Trans>
    </p>
  </I18nProvider>,
)
