/*
 * Collects why an output was unhelpful and sends it as a detailed downvote. Reason, comment and
 * consent are held in local state until `send` turns them into a body with
 * `buildDetailedFeedbackBody` and passes it to the submit mutation. That mutation also updates the
 * cached copies of the output. Success closes the form and shows a toast, while a failure leaves
 * it open with all input in place.
 */
import { useState } from 'react'
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { AiFeedbackReason, AiFeedbackTarget } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Checkbox } from '~/ui/checkbox/Checkbox.tsx'
import { useUnsentDialog } from '~/ui/dialog/unsentDialog.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Form } from '~/ui/field/Form.tsx'
import { Textarea } from '~/ui/field/Textarea.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Radio, RadioGroup } from '~/ui/radio/Radio.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { spacing } from '~/ui/tokens.stylex'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'
import { getApiFieldErrors } from '../core/errors/fieldErrors.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { FIELD_LIMITS } from '../core/limits/fieldLimits.ts'
import { useWorkspace } from '../core/session/session.ts'
import { buildDetailedFeedbackBody, useSubmitAiFeedbackMutation } from './aiFeedback.ts'

/**
 * The order here is the order of the radios. The labels are descriptors and no finished strings,
 * because this runs once when the module loads; `t(label)` translates them at each render.
 */
const REASONS: readonly [AiFeedbackReason, MessageDescriptor][] = [
  ['inaccurate', msg`Inaccurate`],
  ['incomplete', msg`Incomplete`],
  ['irrelevant', msg`Not relevant`],
  ['poor_formatting', msg`Poorly formatted`],
  ['unsafe', msg`Harmful or unsafe`],
  ['other', msg`Other`],
]

export interface AiFeedbackDetailsFormProps {
  target: AiFeedbackTarget
  onClose: () => void
}

/** Says why an output wasn't helpful. */
export function AiFeedbackDetailsForm({ target, onClose }: AiFeedbackDetailsFormProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const { id: workspace_id } = useWorkspace()
  const submit = useSubmitAiFeedbackMutation()
  // Null means that nothing is chosen yet: no radio is marked, and the send button stays disabled.
  const [reason, setReason] = useState<AiFeedbackReason | null>(null)
  const [comment, setComment] = useState('')
  // Sharing is off until the user ticks the box, and `send` passes the value on as it stands.
  const [share, setShare] = useState(false)
  const sending = submit.isPending
  // A comment of spaces trims to an empty string and doesn't count as unsent. A chosen reason or a
  // ticked box alone doesn't count either.
  useUnsentDialog(comment.trim() !== '')

  async function send(): Promise<void> {
    // The form calls `send` whenever it is submitted, so the check can't be left to the button's
    // state. It also narrows `reason` to a value the body accepts.
    if (!reason || sending) return
    try {
      const body = buildDetailedFeedbackBody(target, { reason, comment, share })
      await submit.mutateAsync({ path: { workspace_id }, body })
    } catch (error) {
      // Returning here skips `onClose`, so the comment survives for another try. Errors that
      // belong to a field also reach the form through `submit.error`.
      showFailure(t`Couldn't send feedback`, error)
      return
    }
    // Reached once the request has succeeded. Closing any earlier would throw away the comment
    // when the request fails.
    onClose()
    toasts.add({ title: t`Feedback sent`, type: 'success' })
  }

  return (
    <Form
      sending={sending}
      errors={getApiFieldErrors(submit.error)}
      onFormSubmit={() => void send()}
      style={styles.form}
    >
      <Text as="h2" variant="label1">
        <Trans>What went wrong?</Trans>
      </Text>
      <RadioGroup aria-label={t`Reason`} value={reason} onValueChange={setReason}>
        {REASONS.map(([value, label]) => (
          <label key={value} {...stylex.props(styles.choice)}>
            <Radio size="sm" value={value} />
            {t(label)}
          </label>
        ))}
      </RadioGroup>
      <Field name="comment">
        <FieldLabel>
          <Trans>Details</Trans>
        </FieldLabel>
        <Textarea
          rows={3}
          placeholder={t`The launch date should be March 3`}
          value={comment}
          onValueChange={setComment}
          {...FIELD_LIMITS.aiFeedbackComment.field}
        />
        <FieldError />
      </Field>
      <Row align="center" gap="xs">
        <label {...stylex.props(styles.choice)}>
          <Checkbox checked={share} onCheckedChange={setShare} />
          {t`Share this output with Tavrin`}
        </label>
        <InfoTooltip
          label={t`About sharing this output`}
          content={t`The Tavrin team can review this output for up to 90 days to investigate your feedback. Your data is never used for model training.`}
        />
      </Row>
      <Row justify="end" gap="md">
        <Button variant="outline" size="sm" onClick={onClose}>
          <Trans>Cancel</Trans>
        </Button>
        <Button type="submit" size="sm" disabled={!reason} loading={sending}>
          <Trans>Send feedback</Trans>
        </Button>
      </Row>
    </Form>
  )
}

const styles = stylex.create({
  form: { display: 'flex', flexDirection: 'column', gap: spacing.lg, width: 300 },
  choice: { display: 'flex', alignItems: 'center', gap: spacing.md, cursor: 'pointer' },
})
