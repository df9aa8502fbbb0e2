const LANDING = /\/src\/(pageFiles\.ts|pages\/index\/share\.vue)$/

/** What the browser loads for a chunk: its file and styles, and those of all that it imports. */
function filesOf(chunk, bundle, files = new Set()) {
  if (files.has(chunk.fileName)) return files
  for (const file of [chunk.fileName, ...chunk.viteMetadata.importedCss]) files.add(file)
  for (const file of chunk.imports) filesOf(bundle[file], bundle, files)
  return files
}

/** Runs in the document. The home tab needs none of these files. */
function preload(files) {
  if (!/^#\/(?!pages\/tabBar\/home)/.test(location.hash)) return
  for (const file of files) {
    const isStyle = /\.css$/.test(file)
    const link = { rel: isStyle ? 'preload' : 'modulepreload', as: isStyle ? 'style' : 'script', crossOrigin: '' }
    document.head.append(Object.assign(document.createElement('link'), link, { href: `./${file}` }))
  }
}

/** Runs in the document. Without one of the launch's files it would stay white, or without any style. */
function startAgain() {
  const [start] = performance.getEntriesByType('navigation')
  let lost = false
  const note = ({ target }) => (lost ||= !!target.matches?.('script, [rel=stylesheet]'))
  addEventListener('error', note, true)
  addEventListener('load', () => {
    removeEventListener('error', note, true)
    // Once, or what is lost for good would be asked for for ever.
    if (lost && start?.type !== 'reload') location.reload()
  })
}

/**
 * Many follow a shared link with nothing in their cache, and each file would name only the next. So the document itself
 * asks for the landing page's, ahead of its style sheet, for which a script would wait.
 * @returns {import('vite').Plugin}
 */
export const headStart = () => ({
  name: 'head-start',
  // The phone's bundle is at hand, and forbids such scripts.
  apply: (_config, { command, mode }) => command === 'build' && mode !== 'phone',
  transformIndexHtml: {
    order: 'post',
    handler(html, { path, bundle, chunk: entry }) {
      if (path !== '/index.html') return html
      const landing = Object.values(bundle).filter(({ facadeModuleId }) => LANDING.test(facadeModuleId))
      const launch = filesOf(entry, bundle)
      const files = new Set(landing.flatMap((chunk) => [...filesOf(chunk, bundle)]).filter((file) => !launch.has(file)))
      const script = `<script>(${startAgain})();(${preload})(${JSON.stringify([...files])})</script>`
      return html.replace('<script type="module"', (start) => `${script}\n    ${start}`)
    },
  },
})
