/**
 * Whole-client tests: the built client on the stand-in runtime, against a service of its own.
 *
 *     import { startClient } from './harness/index.ts'
 *
 *     test('…', async () => {
 *       const client = await startClient()                     // signed out; closes itself after the file's tests
 *       const page = await client.signIn()                     // through the browser's sign-in page; or signIn('marcus')
 *       await page.getByRole('link', { name: 'Tasks' }).click()
 *
 *       client.service.faults.add('listTasks', { close: true })           // see service/index.ts
 *       const live = await client.page('/senna/live/')                    // the window at that path, when it is open
 *       const web = await client.browserPage()                            // a page of the system's browser
 *       await expect.poll(() => client.openedUrls).toContain('mailto:…')
 *
 *       await client.choose('Settings…')                       // an item of the application menu, by its label
 *       const question = await client.question()               // the next dialog: message, detail, buttons, text
 *       question.answer('Keep recording')
 *
 *       await client.openLink('com.tavrinhq.desktop://senna/tasks')       // as macOS hands it over
 *       await client.startAgain('com.tavrinhq.desktop://senna/tasks')     // as Windows does: a second start
 *       await client.run(({ powerMonitor }) => powerMonitor.emit('resume'))
 *       await client.run(({ autoUpdater }) => autoUpdater.emit('update-downloaded'))
 *       await client.push({ delivery_id: '1', url: '/senna/tasks' }, { click: true })
 *       const records = await client.log()
 *
 *       await client.quit()                                    // or kill(); `exited` gives the exit code
 *       const later = await client.restart()                   // same data, same service
 *     })
 *
 * `startClient({ platform: 'darwin', packaged: true, languages: ['vi-VN'], dark: true, keyring: false, args, env,
 * service, userData })` makes it another system, another build, another start; `env: { TAVRIN_CAPTURE: 'counter' }` has
 * it record numbers in place of sound.
 * Several clients can run at once. `HEADED=1` shows their windows.
 */
export { startClient, type Client, type StartOptions } from './Client.ts'
