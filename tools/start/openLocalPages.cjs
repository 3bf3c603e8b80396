// Loaded into Electron before the client: the user's own browser refuses the certificate of the local service, so the
// service's pages open in one that was told to accept it.
const { spawn } = require('node:child_process')
const { shell } = require('electron')

const { command, args, port } = JSON.parse(process.env.TAVRIN_LOCAL_BROWSER)
const openExternal = shell.openExternal.bind(shell)

const isLocalPage = ({ protocol, hostname, port: itsPort }) =>
  protocol === 'https:' && itsPort === String(port) && /(^|\.)localhost$/.test(hostname)

shell.openExternal = async (url, options) => {
  if (!URL.canParse(url) || !isLocalPage(new URL(url))) return openExternal(url, options)
  const browser = spawn(command, [...args, url], { stdio: 'ignore', detached: true })
  await new Promise((resolve, reject) => browser.once('spawn', resolve).once('error', reject))
  browser.unref()
}
