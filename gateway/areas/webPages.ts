import type { Documents } from '.'
import { byId } from '../handlers'

const page = (title: string, body: string) => `<!doctype html>
<html lang="zh-CN">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>
  body { margin: 0; padding: 64px 28px; font: 14px/1.7 sans-serif; color: #515151 }
  h1 { font-size: 22px; color: #1b1d21 }
  button { width: 100%; height: 44px; border: 1px solid #d9dbdf; border-radius: 22px; background: #fff; font: inherit }
</style>
<h1>${title}</h1>${body}`

/** Stand-ins for the operator's web apps, which the web views show. */
export const webPages: Documents = {
  '/web/presell': () => page('预售商品', '<p>这里是预售插件的网页，由平台运营方提供。</p>'),
  '/web/service': ({ mch_id }, { shop }) =>
    page(
      `${(byId(shop.stores, mch_id) ?? shop.mall).name.replaceAll('<', '&lt;')}客服`,
      '<p>这里是在线客服的网页，由平台运营方提供。</p>',
    ),
  '/web/forms/': () =>
    page(
      '在线表单',
      `<p>这里是平台运营方的网页表单。</p>
       <button onclick="parent.postMessage({ needLogin: true }, '*')">模拟登录失效</button>`,
    ),
}
