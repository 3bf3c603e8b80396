/*
 * Draws an image node of the editor with its own DOM and writes changes of caption and width back
 * into the document. Both the caption and the grip go through `set`, which dispatches a
 * transaction. ProseMirror then calls `update` with the new node, and `show` brings the DOM in
 * line with it. During a drag only the inline width changes, and the document follows once at the
 * end.
 */
import type { Node } from '@milkdown/prose/model'
import type { EditorView, NodeView } from '@milkdown/prose/view'
import type { ResolveUrl } from '../editorProps.ts'
import { controlTabIndex } from './toolKeys.ts'

/**
 * Widths are percentages of the editor's width, and so is the step of an arrow key.
 */
const MIN_WIDTH = 10
const KEY_STEP = 5

/**
 * Rounds to a whole percentage between 10 and 100: 62.5 becomes 63, 4 becomes 10 and 130 becomes
 * 100.
 */
const toWidth = (share: number) => Math.min(100, Math.max(MIN_WIDTH, Math.round(share)))

function element<Name extends keyof HTMLElementTagNameMap>(name: Name, className: string) {
  const created = document.createElement(name)
  created.className = className
  return created
}

/** An image with its caption, and a grip that sets its width. */
export class ImageView implements NodeView {
  readonly dom = element('span', 'md-image')
  private readonly image = document.createElement('img')
  private readonly caption = element('input', 'md-image-caption')
  /**
   * Runs before the constructor's body, when `view` and `node` are not set yet. Its listeners may
   * use them, as they run later, but `createGrip` itself must not.
   */
  private readonly grip = this.createGrip()

  private node: Node
  private readonly view: EditorView
  private readonly getPosition: () => number | undefined
  private readonly resolveUrl: ResolveUrl

  constructor(
    node: Node,
    view: EditorView,
    getPosition: () => number | undefined,
    resolveUrl: ResolveUrl,
    captionLabel: string,
  ) {
    this.node = node
    this.view = view
    this.getPosition = getPosition
    this.resolveUrl = resolveUrl
    this.caption.tabIndex = controlTabIndex(view)
    this.caption.placeholder = captionLabel
    this.caption.ariaLabel = captionLabel
    this.caption.addEventListener('input', () => this.set('title', this.caption.value))
    this.caption.addEventListener('keydown', (event) => {
      // An Enter that confirms composed text belongs to the input method and must not leave the
      // caption.
      if (event.key !== 'Enter' || event.isComposing) return
      event.preventDefault()
      view.focus()
    })
    this.dom.append(this.image, this.caption)
    // Were the grip the last, a word that is composed behind the image would get its first letter twice.
    if (view.editable && node.attrs.src.startsWith('attachment:')) this.image.after(this.grip)
    this.show()
  }

  update(node: Node) {
    // Returning false makes ProseMirror build a new view. With the same source the DOM is kept, so
    // the caption does not lose its focus while someone types in it.
    if (node.type !== this.node.type || node.attrs.src !== this.node.attrs.src) return false
    this.node = node
    this.show()
    return true
  }

  stopEvent(event: Event) {
    // A file that is dropped onto the caption is meant for the text.
    if (event.target === this.caption) return event.type !== 'drop'
    // Keys on the grip are kept from the editor, whose own arrow keys would move the selection.
    return event.target === this.grip && event instanceof KeyboardEvent
  }

  ignoreMutation() {
    // The view changes its DOM itself, such as the width during a drag, and ProseMirror must not
    // read that as an edit.
    return true
  }

  private show() {
    const { src, alt, title, width } = this.node.attrs
    const url = this.resolveUrl(src) ?? src
    // Setting the same source again would make the browser load the image anew.
    if (this.image.getAttribute('src') !== url) this.image.src = url
    this.image.alt = alt
    this.dom.style.width = width === null ? '' : `${width}%`
    this.grip.ariaLabel = alt
    this.grip.ariaValueNow = String(width ?? 100)
    if (this.caption.value !== title) this.caption.value = title
    this.caption.readOnly = !this.view.editable
    this.caption.hidden = !this.view.editable && title === ''
  }

  private set(attribute: 'title' | 'width', value: string | number) {
    // There is no position once the node has left the document, and then there is nothing to
    // change.
    const position = this.getPosition()
    if (position === undefined) return
    this.view.dispatch(this.view.state.tr.setNodeAttribute(position, attribute, value))
  }

  private createGrip() {
    const grip = element('span', 'md-image-grip')
    grip.role = 'slider'
    grip.tabIndex = -1
    grip.ariaValueMin = String(MIN_WIDTH)
    grip.addEventListener('keydown', ({ key }) => {
      const step = { ArrowLeft: -KEY_STEP, ArrowRight: KEY_STEP }[key]
      // Starts from the width on screen, so it also works while none is stored: 400 of 800 pixels
      // and ArrowRight give 55.
      if (step) this.set('width', toWidth((this.dom.offsetWidth / this.view.dom.clientWidth) * 100 + step))
    })
    grip.addEventListener('pointerdown', (press) => {
      press.preventDefault()
      const whole = this.view.dom.clientWidth
      const before = this.dom.getBoundingClientRect().width
      // Stays null until the pointer moves, so a mere press stores no width.
      let width: number | null = null
      const follow = (move: PointerEvent) => {
        // An image of 400 pixels in a text of 800, pulled 100 to the right, gets 500 / 800, which
        // is 63 percent.
        width = toWidth(((before + move.clientX - press.clientX) / whole) * 100)
        this.dom.style.width = `${width}%`
      }
      const release = () => {
        grip.removeEventListener('pointermove', follow)
        if (width !== null) this.set('width', width)
      }
      grip.setPointerCapture(press.pointerId)
      grip.addEventListener('pointermove', follow)
      // Capture is lost both on release and when the browser cancels the pointer, so either way
      // the drag ends and its last width is stored.
      grip.addEventListener('lostpointercapture', release, { once: true })
    })
    return grip
  }
}
