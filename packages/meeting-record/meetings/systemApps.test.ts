/*
 * Feeds sample command output to the macOS and Windows parsers, and checks that each use of audio
 * lands on the right program. On both systems the uses are parsed first and then handed to
 * `parseProcesses`, which matches them by process id on macOS and by name on Windows. No command
 * is run.
 */
import { expect, test } from 'vitest'
import * as mac from './macApps.ts'
import * as windows from './windowsApps.ts'

test('macOS: a helper’s sound belongs to its program, and that of pages in Safari to Safari', () => {
  // The two entries for 42 merge into one use with microphone and playback. The first entry names
  // no process it was created for, and is passed over.
  const uses = mac.parseAssertions(`Listed by owning process:
   pid 301(powerd): [0x1] 00:01:00 PreventUserIdleSystemSleep named: "Powerd"
   pid 190(coreaudiod): [0x2] 00:01:00 PreventUserIdleSystemSleep named: "com.apple.audio.Microphone.context"
\tCreated for PID: 42.
\tResources: audio-in BuiltInMicrophoneDevice
   pid 190(coreaudiod): [0x3] 00:01:00 PreventUserIdleSystemSleep named: "com.apple.audio.Speaker.context"
\tCreated for PID: 42.
\tResources: audio-out BuiltInSpeakerDevice
   pid 190(coreaudiod): [0x4] 00:01:00 PreventUserIdleSystemSleep named: "com.apple.audio.Speaker.context"
\tCreated for PID: 51.
\tResources: audio-out BuiltInSpeakerDevice
`)
  // Process 42 lies inside `Arc.app`, so its sound counts for Arc, but the id comes from 40, whose
  // file is directly in the outer bundle's `Contents/MacOS`. Process 51 is in no application and
  // counts for Safari by its WebKit name.
  const apps = mac.parseProcesses(
    `    1 /sbin/launchd
   42 /Applications/Arc.app/Contents/Frameworks/Arc Helper.app/Contents/MacOS/Arc Helper
   40 /Applications/Arc.app/Contents/MacOS/Arc
   50 /System/Cryptexes/App/System/Applications/Safari.app/Contents/MacOS/Safari
   51 /System/Library/Frameworks/WebKit.framework/XPCServices/com.apple.WebKit.GPU.xpc/Contents/MacOS/com.apple.WebKit.GPU
   60 /System/Applications/Utilities/Terminal.app/Contents/MacOS/Terminal
`,
    uses,
  )
  expect(apps).toEqual([
    { pid: 40, name: 'Arc', isUsingMic: true, isPlayingAudio: true },
    { pid: 50, name: 'Safari', isUsingMic: false, isPlayingAudio: true },
    { pid: 60, name: 'Terminal', isUsingMic: false, isPlayingAudio: false },
  ])
})

test('Windows: programs hold the microphone by their file or by their package', () => {
  const key = 'HKEY_CURRENT_USER\\Software\\ConsentStore\\microphone'
  const entry = (program: string, stopped: string) =>
    `\r\n${key}\\${program}\r\n    LastUsedTimeStop    REG_QWORD    ${stopped}\r\n`
  // Only a stop time of `0x0` means still in use, so Chrome drops out and `MSTeams` and `Zoom`
  // remain.
  const uses = windows.parseMicrophoneUsers(
    [
      entry('MSTeams_8wekyb3d8bbwe', '0x0'),
      entry('NonPackaged\\C:#Program Files#Google#Chrome#Application#chrome.exe', '0x1db5a0c3f2e1d00'),
      entry('NonPackaged\\C:#Users#An Nguyen#AppData#Roaming#Zoom#bin#Zoom.exe', '0x0'),
      'End of search: 3 match(es) found.\r\n',
    ].join(''),
  )
  const processes = [
    { Id: 8, ProcessName: 'ms-teams', Description: 'Microsoft Teams' },
    { Id: 9, ProcessName: 'chrome', Description: 'Google Chrome' },
    { Id: 10, ProcessName: 'Zoom', Description: null },
  ]
  // Names are compared in lower case without punctuation, so `MSTeams` meets `ms-teams` as
  // `msteams`. Without a description the process name is shown.
  expect(
    windows.parseProcesses(processes.map((process) => `${JSON.stringify(process)}\r\n`).join(''), uses),
  ).toMatchObject([
    { pid: 8, name: 'Microsoft Teams', isUsingMic: true },
    { pid: 9, name: 'Google Chrome', isUsingMic: false },
    { pid: 10, name: 'Zoom', isUsingMic: true },
  ])
})
