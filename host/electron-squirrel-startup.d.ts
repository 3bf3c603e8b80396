declare module 'electron-squirrel-startup' {
  /** Whether the Windows installer started the application only to handle one of its events. */
  const startedByInstaller: boolean
  export default startedByInstaller
}
