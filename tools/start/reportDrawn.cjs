// Loaded into Electron before the client: tells `npm start` when the first screen shows, as the stand-in does.
const { app } = require('electron')

app.once('browser-window-created', (_, window) => window.once('ready-to-show', () => process.send?.({ type: 'drawn' })))
