/** The phone's native modules. One that isn't named here exists and does nothing; so does a function that isn't named. */
import { randomFillSync, randomUUID } from 'node:crypto';

import { version } from 'react-native/package.json';

import type { Clock } from './clock';

/** Null is one that can't be made. */
export type Modules = Record<string, object | null>;

interface Surroundings {
  clock: Clock;
  /** What the screen's elements can be asked, as in a browser. */
  measuring: object;
  onFault: (fault: unknown) => void;
}

/** Libraries ask for these to learn where they run, and a package that is given out has none of them. */
const ABSENT =
  /Cxx$|^(NativeAnimatedTurboModule|BlobModule|ExpoGo|ExpoUpdates|EXDevLauncher|ExpoModulesCore|NativeUnimoduleProxy|ExponentConstants)$/;

export const SCREEN = { width: 390, height: 800, scale: 2, fontScale: 1 };
const dismissedPicker = { open: async () => ({ action: 'dismissedAction' }) };
const [major, minor, patch] = version.split('.').map(Number);

/** What React Native finds as `nativeModuleProxy`. */
export function reactNativeModules({ clock, measuring, onFault }: Surroundings, others: Modules) {
  return registry({
    AppState: { initialAppState: 'active' },
    Appearance: { getColorScheme: () => 'light' },
    DeviceInfo: { Dimensions: { window: SCREEN, screen: SCREEN } },
    ExceptionsManager: { reportException: ({ message }: Error) => onFault(message) },
    I18nManager: { isRTL: false },
    IntentAndroid: { getInitialURL: async () => null },
    NativeAnimatedModule: {
      startAnimatingNode(_id: number, _node: number, config: { iterations?: number }, end: (result: object) => void) {
        if (config.iterations !== -1) clock.later(() => end({ finished: true }), 200);
      },
    },
    NativeDOMCxx: { ...measuring, linkRootNode: () => ({}), getChildNodes: () => [], isConnected: () => true },
    NativeMicrotasksCxx: { queueMicrotask: (work: () => void) => void Promise.resolve().then(work).catch(onFault) },
    OtpVerify: { getHash: async () => ['hash'], getOtp: async () => true },
    PermissionsAndroid: { requestMultiplePermissions: async () => ({}) },
    PlatformConstants: { Version: 35, reactNativeVersion: { major, minor, patch } },
    RNCDatePicker: dismissedPicker,
    RNCNetInfo: { getCurrentState: async () => ({ type: 'wifi', isConnected: true, isInternetReachable: true }) },
    RNCSafeAreaContext: {
      initialWindowMetrics: {
        frame: { x: 0, y: 0, width: SCREEN.width, height: SCREEN.height },
        insets: { top: 24, bottom: 24, left: 0, right: 0 },
      },
    },
    RNCTimePicker: dismissedPicker,
    RNMapsAirModule: { getCamera: async () => ({ center: { latitude: 4.05, longitude: 9.7 }, zoom: 12 }) },
    SourceCode: { scriptURL: 'assets://index.android.bundle' },
    ...others,
  });
}

const addListener = () => ({ remove() {} });
/** A function, since libraries extend it in the old way too. */
function Shared() {}
Shared.prototype.addListener = addListener;

const granted = async () => ({ granted: true, status: 'granted' });

/** What Expo finds as `expo`. */
export function expoModules({ onFault }: Pick<Surroundings, 'onFault'>, others: Modules) {
  const modules = {
    ExpoAudio: { AudioPlayer: Shared, AudioPlaylist: Shared, AudioRecorder: Shared, AudioStream: Shared },
    ExpoCrypto: { getRandomValues: (bytes: Uint8Array) => randomFillSync(bytes) },
    ExpoCryptoAES: { EncryptionKey: Shared, SealedData: Shared },
    ExpoApplication: { applicationId: 'com.torvane.fleet', nativeApplicationVersion: '1.0.0', nativeBuildVersion: '1' },
    ExpoFetchModule: { NativeRequest: Shared, NativeResponse: Shared },
    ExpoFontLoader: { getLoadedFonts: () => ['icomoon', 'logomoon', 'CenturyGothic'] },
    ExpoLocalization: { getLocales: () => [{ languageTag: 'en-GB' }] },
    ExpoNavigationBar: { setStyle: async () => {} },
    ExpoNotificationChannelManager: {
      // Any text is taken for the name of a file, and the package has no sounds.
      setNotificationChannelAsync: async (id: string, { sound }: { sound?: string | null }) =>
        typeof sound === 'string' && onFault(`The sound "${sound}" of channel ${id} is not in the package.`),
    },
    ExpoNotificationPermissionsModule: { requestPermissionsAsync: granted, getPermissionsAsync: granted },
    ExpoPushTokenManager: { getDevicePushTokenAsync: async () => 'token of the phone' },
    ExponentConstants: { manifest: JSON.stringify({ extra: { hasPush: true } }) },
    ...others,
  };
  return {
    EventEmitter: Shared,
    NativeModule: Shared,
    SharedObject: Shared,
    SharedRef: Shared,
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
    uuidv4: randomUUID,
    modules: registry(modules, { addListener }),
  };
}

function registry(known: Modules, common: object = {}) {
  const make = (name: string) =>
    known[name] || (known[name] === undefined && !ABSENT.test(name)) ? lenient({ ...common, ...known[name] }) : null;
  return new Proxy<Record<string, object | null>>({}, { get: (made, name: string) => (made[name] ??= make(name)) });
}

function lenient(module: object) {
  return new Proxy(module, {
    get(own, name) {
      // With a "then", whoever awaits a module would wait for ever.
      if (name in own || typeof name !== 'string' || name === 'then') return Reflect.get(own, name);
      if (name === 'getConstants') return () => own;
      if (!/^[a-z]/.test(name)) return undefined;
      return name.endsWith('Async') ? async () => {} : () => {};
    },
  });
}
