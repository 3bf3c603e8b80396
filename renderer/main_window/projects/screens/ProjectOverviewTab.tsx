/*
 * Lays out the overview of a project: icon, name, properties, description, resources, latest
 * update and activity. Fields take the current project and save through useUpdateProject, or
 * through editors that are given the project. Name and description are keyed by a snapshot from
 * when the page opened, so that saving doesn't remount them. Where a field is built here,
 * can_update decides whether it can be edited.
 */
import { useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowRightIcon } from '@phosphor-icons/react/ArrowRight'
import * as stylex from '@stylexjs/stylex'
import type { Project } from '~/api/index.ts'
import { SavedTextInput } from '~/ui/field/SavedTextInput.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { PropertyDetail, PropertyList, PropertyTerm } from '~/ui/property-list/PropertyList.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { BelowLoading } from '~/ui/state/BelowLoading.tsx'
import { colors, sizes, spacing } from '~/ui/tokens.stylex'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { KeptMarkdown } from '../../core/drafts/KeptMarkdown.tsx'
import { AccessoryGlyph } from '../../entities/AccessoryGlyph.tsx'
import { AccessoryPicker } from '../../entities/AccessoryPicker.tsx'
import { ProjectLeadEditor, ProjectPriorityEditor, ProjectStatusEditor } from '../ProjectEditors.tsx'
import { useUpdateProject } from '../useUpdateProject.ts'
import { ProjectActivitySection } from './ProjectActivitySection.tsx'
import {
  ProjectEndDatePicker,
  ProjectMembersEditor,
  ProjectStartDatePicker,
  ProjectTeamsPicker,
} from './ProjectPickers.tsx'
import { ProjectResourcesSection } from './ProjectResourcesSection.tsx'
import { SectionCaption } from './SectionCaption.tsx'
import { LatestUpdateSection } from './updates/LatestUpdateSection.tsx'

export interface ProjectOverviewTabProps {
  project: Project
  /** False while the project is only known from a list, or from an earlier visit. */
  isRead: boolean
  /**
   * Passed on to the activity section, which does the scrolling.
   */
  focusActivity: boolean
}

/** All that is known of a project. Each field is changed in place and saved at once. */
export function ProjectOverviewTab({ project, isRead, focusActivity }: ProjectOverviewTabProps) {
  const { t } = useLingui()
  // Both texts stay as they were when the page opened. An older copy makes way for what is stored by then.
  const [opened, setOpened] = useState({ project, isRead })
  // Setting state while rendering makes React render again at once, before the children are shown
  // with the old snapshot. The check on opened.isRead lets this happen only once per mount;
  // without it the component would render forever.
  if (isRead && !opened.isRead) setOpened({ project, isRead })
  // The keys come from the snapshot, the values from the current project. Suppose a list copy is
  // named 'A' and the read brings 'B': the key changes and the name field is remounted with 'B'.
  // Renaming it to 'C' later leaves the key at 'B', so the input and its cursor survive the save.
  // The description has its own key, so a change in one text doesn't remount the other.
  return (
    <div {...stylex.props(styles.page)}>
      <Column gap="md">
        <ProjectIconField project={project} />
        <ProjectNameField key={opened.project.name} project={project} />
      </Column>
      <ProjectPropertiesPanel project={project} />
      <Column gap="xs">
        <SectionCaption title={t`Description`} />
        <ProjectDescriptionField key={opened.project.description} project={project} />
      </Column>
      <ProjectResourcesSection project={project} />
      <BelowLoading>
        <LatestUpdateSection project={project} />
        <ProjectActivitySection project={project} focused={focusActivity} />
      </BelowLoading>
    </div>
  )
}

/**
 * Without can_update the same accessory is drawn as a plain glyph in the same size and variant, so
 * both cases look alike.
 */
function ProjectIconField({ project }: { project: Project }) {
  const { update } = useUpdateProject(project)
  const { accessory, capabilities } = project
  return (
    <div {...stylex.props(styles.icon)}>
      {capabilities.can_update ? (
        <AccessoryPicker
          accessory={accessory}
          onAccessoryChange={(next) => update({ accessory: next })}
          variant="project"
          size="xl"
          style={styles.picker}
        />
      ) : (
        <AccessoryGlyph accessory={accessory} variant="project" size="xl" />
      )}
    </div>
  )
}

/**
 * The field is required and limited by FIELD_LIMITS. Besides the value it gets readText('name') as
 * its way to look up the stored name.
 */
function ProjectNameField({ project }: { project: Project }) {
  const { t } = useLingui()
  const { save, readText } = useUpdateProject(project)
  return (
    <SavedTextInput
      required
      still
      label={t`Project name`}
      value={project.name}
      onSave={(name) => save({ name })}
      readStored={readText('name')}
      maxLength={FIELD_LIMITS.projectName.field.maxLength}
      readOnly={!project.capabilities.can_update}
    />
  )
}

/**
 * The textId is built from the project's id, so texts of different projects are told apart within
 * the workspace. A project without a description has null there, which the editor receives as an
 * empty string.
 */
function ProjectDescriptionField({ project }: { project: Project }) {
  const { t } = useLingui()
  const { save, readText } = useUpdateProject(project)
  return (
    <KeptMarkdown
      workspaceId={project.workspace_id}
      textId={`project/${project.id}`}
      still
      value={project.description ?? ''}
      onSave={(description) => save({ description })}
      readStored={readText('description')}
      placeholder={t`Add a description…`}
      variant="transparent"
      size="lg"
      minHeight={64}
      readOnly={!project.capabilities.can_update}
      inputProps={{ 'aria-label': t`Description` }}
    />
  )
}

/**
 * Three rows of editors. Status, priority, lead and both dates share the first row, members and
 * teams have one each.
 */
function ProjectPropertiesPanel({ project }: { project: Project }) {
  const { t } = useLingui()
  // Shared by the editors so that they look the same. The const assertion keeps 'sm' and 'ghost'
  // as literal types, where plain strings would be too wide for props that accept only certain
  // values.
  const look = { project, size: 'sm', appearance: 'ghost', fullWidth: false } as const
  // A plain function that returns a fragment, so the term and its detail become direct children of
  // the list with no wrapper between them.
  const row = (label: string, children: ReactNode) => (
    <>
      <PropertyTerm style={styles.term}>{label}</PropertyTerm>
      <PropertyDetail style={styles.controls}>{children}</PropertyDetail>
    </>
  )
  return (
    <PropertyList>
      {row(
        t`Properties`,
        <>
          <ProjectStatusEditor {...look} />
          <ProjectPriorityEditor {...look} />
          <ProjectLeadEditor {...look} />
          <span {...stylex.props(styles.dates)}>
            <ProjectStartDatePicker project={project} compact />
            <ArrowRightIcon aria-hidden {...stylex.props(iconSizeStyles.xs)} />
            <ProjectEndDatePicker project={project} compact />
          </span>
        </>,
      )}
      {row(t`Members`, <ProjectMembersEditor {...look} />)}
      {row(t`Teams`, <ProjectTeamsPicker {...look} />)}
    </PropertyList>
  )
}

/**
 * The page is a centered column of at most 768 pixels, and border-box counts the inline padding
 * within that width.
 */
const styles = stylex.create({
  page: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.xl4,
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 768,
    marginInline: 'auto',
    paddingBlock: spacing.xl4,
    paddingInline: spacing.xl3,
  },
  icon: { display: 'flex', color: colors.textTertiary },
  // Its glyph stands in line with the name under it.
  picker: { marginInlineStart: `calc(-1 * ${spacing.sm})` },
  // Beside the first line of controls that need more.
  term: { alignSelf: 'start', minHeight: sizes.controlSm },
  controls: { flexWrap: 'wrap', gap: spacing.xs },
  dates: { display: 'inline-flex', alignItems: 'center', color: colors.textTertiary },
})
