// The service's end of the line in a process of its own, doing as little as it can.
import { WebSocketServer } from 'ws'

const server = new WebSocketServer({ host: '127.0.0.1', port: 0 }, () => process.send(server.address().port))
server.on('connection', (socket) => {
  let total_size = 0
  let report
  const say = (message) => socket.send(JSON.stringify(message))
  say({ event: 'start', start_bytes: 0, is_new_stream: true })
  socket.on('message', (data, isBinary) => {
    if (!isBinary) {
      if (JSON.parse(data).event === 'end') say({ event: 'completed', total_size, recording: {} })
      return
    }
    total_size += data.length
    report ??= setTimeout(() => {
      report = undefined
      say({ event: 'uploaded', uploaded_size: total_size })
    }, 50)
  })
})
