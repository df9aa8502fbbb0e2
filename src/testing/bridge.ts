// Stands in for the shell's native side, below the plugins' own JavaScript. For unit tests and browser tests.

export type Options = Record<string, unknown>
export type Handlers = Record<string, (options: Options) => unknown>

declare global {
  var nativeCall: (method: string, options: Options) => Promise<unknown>
  var nativeEvent: (name: string, data?: object) => void
}

/** Must run before a plugin loads. It refers to nothing outside itself, so that a browser test can inject it. */
export function installBridge() {
  const plugins = {
    Alipay: 'pay',
    App: 'getInfo exitApp addListener removeListener',
    AppLauncher: 'openUrl',
    Camera: 'takePhoto chooseFromGallery requestPermissions',
    CapacitorBarcodeScanner: 'scanBarcode',
    CapacitorHttp: 'request',
    CapacitorWechat: 'isInstalled auth share sendPaymentRequest openMiniProgram',
    Clipboard: 'write',
    Contacts: 'createContact',
    Filesystem: 'writeFile readdir mkdir',
    Geolocation: 'getCurrentPosition',
    Media: 'savePhoto createAlbum getAlbumsPath',
    NativeSettings: 'openAndroid',
    SecureStorage: 'internalGetItem internalSetItem internalRemoveItem',
    Share: 'share',
    SignInWithApple: 'authorize',
    SplashScreen: 'hide',
  }
  const listeners: ({ name: unknown; callback(data?: object): void } | undefined)[] = []
  globalThis.nativeEvent = (name, data) => {
    for (const listener of listeners) if (listener?.name === name) listener.callback(data)
  }
  Object.assign(globalThis, {
    androidBridge: {},
    Capacitor: {
      PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
        name,
        methods: methods
          .split(' ')
          .map((name) => ({ name, rtype: name.endsWith('Listener') ? 'callback' : 'promise' })),
      })),
      nativePromise: (plugin: string, method: string, options = {}) => nativeCall(`${plugin}.${method}`, options),
      nativeCallback(_plugin: string, method: string, options: Options, callback: () => void) {
        if (method === 'addListener') return listeners.push({ name: options.eventName, callback }) - 1
        listeners[Number(options.callbackId)] = undefined
      },
    },
  })
}

/** Answers by `handlers`, keyed "Plugin.method"; it keeps the secure store and the folders, and answers everything else with nothing. */
export function nativeSide(handlers: Handlers = {}) {
  const secure = new Map<unknown, unknown>()
  const folders = new Set<unknown>()
  const calls: [method: string, options: Options][] = []
  const usual: Handlers = {
    'App.getInfo': () => ({ name: 'Quorin', version: '2.0.0', build: '200' }),
    'AppLauncher.openUrl': () => ({ completed: true }),
    'CapacitorWechat.isInstalled': () => ({ installed: true }),
    'Filesystem.readdir': () => ({ files: [...folders].map((name) => ({ name })) }),
    'Filesystem.mkdir': ({ path }) => void folders.add(path),
    'SecureStorage.internalGetItem': ({ prefixedKey }) => ({ data: secure.get(prefixedKey) ?? null }),
    'SecureStorage.internalSetItem': ({ prefixedKey, data }) => void secure.set(prefixedKey, data),
    'SecureStorage.internalRemoveItem': ({ prefixedKey }) => ({ success: secure.delete(prefixedKey) }),
  }
  return {
    handlers,
    secure,
    folders,
    sent: (method: string) => calls.filter(([name]) => name === method).map(([, options]) => options),
    async call(method: string, options: Options) {
      calls.push([method, options])
      return (handlers[method] ?? usual[method])?.(options)
    },
  }
}
