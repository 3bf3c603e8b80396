import { useEffect } from 'react'
import { MARKDOWN_STYLESHEET } from './markdownStylesheet.ts'

const STYLE_ELEMENT_ID = 'tavrinhq-markdown-styles'
let isInPlace = false

/** Puts the markdown stylesheet into the page, once for all views and editors. */
export function MarkdownStyles() {
  useEffect(() => {
    if (isInPlace || typeof document === 'undefined') return
    isInPlace = true
    if (document.getElementById(STYLE_ELEMENT_ID)) return
    const style = document.createElement('style')
    style.id = STYLE_ELEMENT_ID
    style.textContent = MARKDOWN_STYLESHEET
    document.head.append(style)
  }, [])
  return null
}
