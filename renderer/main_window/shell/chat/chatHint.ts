import { useEffect, useState } from 'react'

export const CHAT_HINT_DELAY_MS = 15_000

const RETIRED_KEY = 'chat-hint-retired'
const SHOWN_KEY = 'chat-hint-shown'
const SET = '1'

const isOver = () => Boolean(localStorage.getItem(RETIRED_KEY) || sessionStorage.getItem(SHOWN_KEY))

interface ChatHintOptions {
  panelOpen: boolean
  /** The user is where the chat would help. */
  enabled: boolean
}

/** Points at the chat once in a window's session, until the user has found it or has had enough of it. */
export function useChatHint({ panelOpen, enabled }: ChatHintOptions) {
  const [hinting, setHinting] = useState(false)
  const [closed, setClosed] = useState(false)
  if (panelOpen && !closed) {
    setClosed(true)
    setHinting(false)
  }
  useEffect(() => {
    if (panelOpen) localStorage.setItem(RETIRED_KEY, SET)
  }, [panelOpen])
  useEffect(() => {
    if (closed || panelOpen || !enabled || isOver()) return undefined
    const timer = setTimeout(() => {
      sessionStorage.setItem(SHOWN_KEY, SET)
      setHinting(true)
    }, CHAT_HINT_DELAY_MS)
    return () => clearTimeout(timer)
  }, [closed, panelOpen, enabled])

  const closeHint = () => {
    setClosed(true)
    setHinting(false)
  }
  return {
    hinting,
    closeHint,
    retireHint() {
      localStorage.setItem(RETIRED_KEY, SET)
      closeHint()
    },
  }
}
