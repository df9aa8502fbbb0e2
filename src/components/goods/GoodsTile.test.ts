/*
 * Mounts the tile with one product and reads back its picture and texts: the product's stock of 0
 * yields a sold-out mark only under `marked`, and `title` replaces the product's own name.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { bootstrap } from '@/bootstrap'
import GoodsTile from './GoodsTile.vue'

const goods = { id: 1, cover_map: 'cover.png', imgurl: 'img.png', product_title: '茶', num: 0, originCus: '茶庄' }

it.each([
  [{}, 'img.png', ['茶']],
  [{ cover: true, origin: true }, 'cover.png', ['茶', '茶庄']],
  [{ marked: true, title: '红茶' }, 'img.png', ['已售罄', '红茶']],
])('with %j, shows only what its list asks for', (props, picture, texts) => {
  const tile = mount(GoodsTile, { props: { goods, ...props }, global: { plugins: [bootstrap] } })
  expect(tile.get('img').attributes('src')).toContain(picture)
  expect(tile.findAll('.mark, .title, .shop').map((part) => part.text())).toEqual(texts)
})
