/*
 * Renders the sign-in page in the language of the request. `signInPage` picks the texts and one of
 * two bodies for the form, account buttons or fields for email and password, and hands the result
 * to `page`. The names `account`, `email`, `password` and `deny` are what the authorize route
 * reads from the posted form, so both sides must change together.
 */
import { html } from 'hono/html'
import type { User } from '~/api/records.ts'
import { page } from '../web/page.ts'
import type { AuthorizationRequest } from './authorizationRequest.ts'

const TEXTS = {
  en: {
    title: 'Sign in to Tavrin',
    choose: 'Choose an account to continue to the Tavrin desktop app.',
    enter: 'Enter your email and password to continue to the Tavrin desktop app.',
    email: 'Email',
    password: 'Password',
    signIn: 'Sign in',
    deny: 'Cancel',
    wrong: 'The email or password is incorrect.',
    hint: 'The demo accounts’ password is',
  },
  vi: {
    title: 'Đăng nhập vào Tavrin',
    choose: 'Chọn tài khoản để tiếp tục vào ứng dụng Tavrin trên máy tính.',
    enter: 'Nhập email và mật khẩu để tiếp tục vào ứng dụng Tavrin trên máy tính.',
    email: 'Email',
    password: 'Mật khẩu',
    signIn: 'Đăng nhập',
    deny: 'Hủy',
    wrong: 'Email hoặc mật khẩu không đúng.',
    hint: 'Mật khẩu tài khoản dùng thử là',
  },
}

/**
 * The English texts set the shape: a key missing from the Vietnamese ones fails to compile where
 * `signInPage` passes its texts on.
 */
type Texts = (typeof TEXTS)['en']

/**
 * A button without a type submits its form, and only the pressed one sends its value, so `account`
 * holds the chosen id.
 */
const accountChoice = (accounts: User[]) => html`
  ${accounts.map(
    (account) => html`
      <button class="account" name="account" value="${account.id}">
        <strong>${account.name}</strong><span>${account.email}</span>
      </button>
    `,
  )}
`

/**
 * The sign-in button must stay ahead of the cancel button, because Enter in a field presses the
 * form's first submit button.
 */
const credentialsForm = (accounts: User[], password: string, wrong: boolean, texts: Texts) => html`
  ${wrong && html`<p role="alert">${texts.wrong}</p>`}
  <label>
    ${texts.email}
    <input name="email" type="email" list="accounts" autocomplete="username" required autofocus />
  </label>
  <datalist id="accounts">${accounts.map((account) => html`<option value="${account.email}"></option>`)}</datalist>
  <label>
    ${texts.password}
    <input name="password" type="password" autocomplete="current-password" required />
  </label>
  <p class="hint">${texts.hint} <code>${password}</code></p>
  <button class="primary">${texts.signIn}</button>
`

/**
 * `formnovalidate` lets the user cancel while required fields are still empty.
 */
export function signInPage(request: AuthorizationRequest, accounts: User[], password: string, wrong: boolean) {
  const texts = TEXTS[request.language]
  return page(
    { title: texts.title, language: request.language },
    html`
      <p>${request.choosesAccount ? texts.choose : texts.enter}</p>
      <form method="post">
        ${request.choosesAccount ? accountChoice(accounts) : credentialsForm(accounts, password, wrong, texts)}
        <button class="quiet" name="deny" value="1" formnovalidate>${texts.deny}</button>
      </form>
    `,
  )
}
