// What the editor keeps of a description that was written elsewhere, with more means than its own marks.
import { Extension, Mark, Node } from '@tiptap/core'
import { Plugin, type Transaction } from '@tiptap/pm/state'
import { sanitize } from './sanitize'

const LOOKS = [
  'style',
  'align',
  'valign',
  'dir',
  'width',
  'height',
  'colspan',
  'rowspan',
  'border',
  'cellpadding',
].concat('cellspacing', 'bgcolor', 'color', 'size', 'face')

/** The marks read these by themselves, and could not take away what stays in a style. */
const MARKED = ['font-weight', 'font-style', 'text-decoration', 'text-decoration-line']

function looksOf(element: HTMLElement) {
  // A shallow copy, so that the properties removed below stay on the parsed element, where the
  // marks still look for them.
  const own = element.cloneNode() as HTMLElement
  if (own.localName === 'span') for (const property of MARKED) own.style.removeProperty(property)
  // Empty values are left out too: a span whose style held only `font-weight` ends with no style
  // at all.
  return Object.fromEntries(LOOKS.flatMap((name) => (own.getAttribute(name) ? [[name, own.getAttribute(name)]] : [])))
}

const OWN_NODES = ['paragraph', 'heading', 'blockquote', 'bulletList', 'orderedList', 'listItem', 'image']
const OWN_MARKS = ['bold', 'italic', 'underline', 'strike', 'link']

const Looks = Extension.create({
  name: 'looks',
  addGlobalAttributes: () => [
    {
      types: [...OWN_NODES, ...OWN_MARKS, 'inline', 'box', 'table', 'row', 'cell'],
      attributes: { looks: { default: {}, parseHTML: looksOf, renderHTML: ({ looks }) => looks } },
    },
  ],
})

/**
 * Remembers which of several elements was parsed, so a `th` read as a cell is written as a `th`
 * again. It is not rendered as an attribute, because `renderHTML` uses it as the element's name.
 */
const tag = (usual: string) => ({
  tag: { default: usual, parseHTML: (element: HTMLElement) => element.localName, rendered: false },
})

const Inline = Mark.create({
  name: 'inline',
  excludes: '',
  // The empty `excludes` above lets this mark lie on the same text more than once, so a `font`
  // within a styled `span` keeps both.
  addAttributes: () => tag('span'),
  parseHTML: () => [{ tag: 'span[style], font, sub, sup, small, big, mark' }],
  renderHTML: ({ mark, HTMLAttributes }) => [mark.attrs.tag, HTMLAttributes, 0],
})

/**
 * `content` rules what may stand inside: a table needs at least one row, while a row may be empty.
 * `thead` and `tbody` have no node of their own, so their rows land directly in the table.
 */
const block = (name: string, selector: string, content: string, group?: string) =>
  Node.create({
    name,
    group,
    content,
    isolating: name === 'cell',
    addAttributes: () => tag(name),
    parseHTML: () => [{ tag: selector }],
    renderHTML: ({ node, HTMLAttributes }) => [node.attrs.tag, HTMLAttributes, 0],
  })

/** Played and removed, but not edited. */
const Film = Node.create({
  name: 'film',
  group: 'inline',
  inline: true,
  atom: true,
  addAttributes: () => ({ html: { default: '', parseHTML: (element) => element.outerHTML, rendered: false } }),
  parseHTML: () => [{ tag: 'video, audio' }],
  renderHTML({ node }) {
    // The attribute holds the markup as it was parsed, so it is sanitized at each rendering. If no
    // element is left, an empty span takes its place.
    const { body } = new DOMParser().parseFromString(sanitize(node.attrs.html), 'text/html')
    return body.firstElementChild ?? ['span']
  },
})

const BOXES = ['div', 'section', 'article', 'center']

export const keptLooks = [
  Looks,
  Inline,
  Film,
  block('box', `center, ${BOXES.map((name) => `${name}[style], ${name}[align]`).join()}`, 'block+', 'block'),
  block('table', 'table', 'row+', 'block'),
  block('row', 'tr', 'cell*'),
  block('cell', 'td, th', 'block+'),
]

const KNOWN = `${BOXES}, p, h1, h2, h3, h4, h5, h6, blockquote, pre, hr, br, ul, ol, li, table, thead, tbody, tfoot, tr, td,
  th, span, font, sub, sup, small, big, mark, strong, b, em, i, u, s, del, strike, code, a, img, video, audio, source`

/**
 * One element outside the list is enough: `<p><b>a</b></p>` loses nothing, `<p><kbd>a</kbd></p>`
 * does. Attributes are not looked at.
 */
const losesSomething = (html: string) =>
  !!new DOMParser().parseFromString(html, 'text/html').body.querySelector(`:not(${KNOWN})`)

/** Holds back the first edit of a text that holds more than can be kept, until the user agrees. */
export const lossAsked = (html: string, agree: () => Promise<boolean>) =>
  Extension.create({
    name: 'lossAsked',
    addProseMirrorPlugins() {
      // Starts open when nothing would be lost, and then the question never comes. After a refusal
      // it stays closed, so the next edit asks again.
      let open = !losesSomething(html)
      let asking = false
      const ask = async (edit: Transaction) => {
        asking = true
        open = await agree().finally(() => (asking = false))
        // Of a word that was still being composed it holds the first letter.
        if (open && !edit.getMeta('composition')) this.editor.view.dispatch(edit)
      }
      // Changes of the selection alone pass. An edit made while the question is open is dropped
      // without a second question; only the one that raised it is dispatched again, which works
      // because the document has not changed since.
      const filterTransaction = (edit: Transaction) => {
        if (open || !edit.docChanged) return true
        if (!asking) void ask(edit)
        return false
      }
      return [new Plugin({ filterTransaction })]
    },
  })
