/**
 * Runs in the web view before the bundle, as a script of its own. It refers to nothing outside itself, and its syntax
 * must suit Chrome 58, with which Android 8 came.
 * @param {number} oldestChrome
 */
export function preflight(oldestChrome) {
  // The shell's own check misreads the version numbers of makers' web views, and its page stays under the splash.
  const chrome = /Chrome\/(\d+)/.exec(navigator.userAgent)
  if (!chrome || Number(chrome[1]) >= oldestChrome) return
  window.stop()
  document.documentElement.innerHTML = `
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <body style="margin: 35vh 32px 0; font: 16px/1.6 sans-serif; text-align: center">
      <h1 style="font-size: 18px">系统组件版本过低</h1>
      <p>请在应用商店更新“Android System WebView”或升级手机系统，然后重新打开本应用。</p>
    </body>`
  window.Capacitor.nativePromise('SplashScreen', 'hide', {})
}
