/*
 * Connects tasks, projects, contacts and companies to the shared UpdateReview. Each form supplies
 * the record that came with the suggestion, the fields to compare, the texts and a save function;
 * UpdateReview works out the changes and calls save with them. The save function adds the
 * suggestion's id to the body, which ties the request to the suggestion. The texts are message
 * descriptors, made once on loading and translated while rendering, so they follow the language in
 * use.
 */
import { msg } from '@lingui/core/macro'
import type { CompanySuggestion, ContactSuggestion, ProjectSuggestion, TaskSuggestion } from '~/api/index.ts'
import { useUpdateCompanyMutation } from '../../directory/companyHooks.ts'
import { useUpdateContactMutation } from '../../directory/contactHooks.ts'
import { useUpdateProjectMutation } from '../../projects/projectMutations.ts'
import { useUpdateTaskMutation } from '../../tasks/taskMutations.ts'
import {
  COMPANY_FIELDS,
  CONTACT_FIELDS,
  PROJECT_FIELDS,
  TASK_FIELDS,
  type CompanyValues,
  type ContactValues,
  type ProjectValues,
  type TaskValues,
} from './reviewFields.tsx'
import { UpdateReview } from './UpdateReview.tsx'

// What stands in the `RequestDialog` of a suggestion that changes something.

const TASK_TEXTS = {
  title: msg`Update task`,
  missing: msg`Couldn't load task`,
  upToDate: msg`Task details are already up to date.`,
  success: msg`Task updated`,
  failure: msg`Couldn't update task`,
}

/**
 * The ! on task holds because UpdateReview renders the form that calls save just when current,
 * here the task, is present; without one it shows the missing text instead. The forms below rely
 * on the same.
 */
export function UpdateTaskForm({ suggestion }: { suggestion: TaskSuggestion }) {
  const { mutateAsync } = useUpdateTaskMutation()
  // id is the suggestion's and not the task's: it goes into the body as the reference, while
  // task.id goes into the path.
  const { id, workspace_id, task } = suggestion
  return (
    <UpdateReview<TaskValues>
      {...{ suggestion, current: task, fields: TASK_FIELDS, texts: TASK_TEXTS }}
      save={(changes) =>
        mutateAsync({ path: { workspace_id, task_id: task!.id }, body: { ...changes, ref_task_suggestion_id: id } })
      }
    />
  )
}

const PROJECT_TEXTS = {
  title: msg`Update project`,
  missing: msg`Couldn't load project`,
  upToDate: msg`Project details are already up to date.`,
  success: msg`Project updated`,
  failure: msg`Couldn't update project`,
}

/**
 * ref_project_suggestion_id stands after the spread of changes, so that no field can overwrite it.
 */
export function UpdateProjectForm({ suggestion }: { suggestion: ProjectSuggestion }) {
  const { mutateAsync } = useUpdateProjectMutation()
  const { id, workspace_id, project } = suggestion
  return (
    <UpdateReview<ProjectValues>
      {...{ suggestion, current: project, fields: PROJECT_FIELDS, texts: PROJECT_TEXTS }}
      save={(changes) =>
        mutateAsync({
          path: { workspace_id, project_id: project!.id },
          body: { ...changes, ref_project_suggestion_id: id },
        })
      }
    />
  )
}

const CONTACT_TEXTS = {
  title: msg`Update contact`,
  missing: msg`Couldn't load contact`,
  upToDate: msg`Contact details are already up to date.`,
  success: msg`Contact updated`,
  failure: msg`Couldn't update contact`,
}

/**
 * With a new job title and phone, the body holds job_title, phone and ref_contact_suggestion_id; a
 * name that is the same in both is left out.
 */
export function UpdateContactForm({ suggestion }: { suggestion: ContactSuggestion }) {
  const { mutateAsync } = useUpdateContactMutation()
  const { id, workspace_id, contact } = suggestion
  return (
    <UpdateReview<ContactValues>
      {...{ suggestion, current: contact, fields: CONTACT_FIELDS, texts: CONTACT_TEXTS }}
      save={(changes) =>
        mutateAsync({
          path: { workspace_id, contact_id: contact!.id },
          body: { ...changes, ref_contact_suggestion_id: id },
        })
      }
    />
  )
}

/**
 * The title is used twice, as the dialog's heading and as the label of its submit button, so it
 * has to read as an action.
 */
const COMPANY_TEXTS = {
  title: msg`Update company`,
  missing: msg`Couldn't load company`,
  upToDate: msg`Company details are already up to date.`,
  success: msg`Company updated`,
  failure: msg`Couldn't update company`,
}

export function UpdateCompanyForm({ suggestion }: { suggestion: CompanySuggestion }) {
  const { mutateAsync } = useUpdateCompanyMutation()
  const { id, workspace_id, company } = suggestion
  return (
    <UpdateReview<CompanyValues>
      {...{ suggestion, current: company, fields: COMPANY_FIELDS, texts: COMPANY_TEXTS }}
      save={(changes) =>
        mutateAsync({
          path: { workspace_id, company_id: company!.id },
          body: { ...changes, ref_company_suggestion_id: id },
        })
      }
    />
  )
}
