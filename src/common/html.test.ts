/*
 * Compares the markup that `widen` returns with the expected text, for tags it must change and
 * tags it must leave.
 */
import { expect, it } from 'vitest'
import { widen } from './html'

const FULL = 'style="width:100%;height:auto"'

// `<imgs>` stays as it is because the pattern wants whitespace, `/` or `>` after the name.
it.each([
  [null, {}, ''],
  ['<IMG SRC="src/a.png" style="width:9px">', {}, `<IMG ${FULL} SRC="src/a.png" style="width:9px">`],
  ['<Video src="a"></Video>', {}, `<Video width="100%" ${FULL} src="a"></Video>`],
  ['<table><imgs>src &lt;img', {}, '<table><imgs>src &lt;img'],
  ['<table></table>', { tables: true }, '<table style="width:100%"></table>'],
  ['<img/>', { imageStyle: 'margin:auto' }, '<img style="margin:auto"/>'],
])('widens %s with %o', (html, options, widened) => {
  expect(widen(html, options)).toBe(widened)
})
