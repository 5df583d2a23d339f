/**
 * The real Android bundle without a phone: Android's leaves and the JavaScript of their libraries run, over a stand-in
 * for the native side. It draws nothing and runs no Java.
 */
import type { NavigationContainerRef, ParamListBase } from '@react-navigation/native';

import { createDemo } from '../../demo_server/answer';
import { androidScript } from '../../tools/lib.mjs';
import { createClock } from './clock';
import { runBundle } from './engine';
import { createMedia } from './media';
import { createLayout } from './layout';
import { expoModules, reactNativeModules, SCREEN, type Modules } from './modules';
import { createNetwork } from './network';
import { emptyDisk, storeModules } from './store';
import { createViews, type Fiber, type View } from './views';

export type Flavor = 'fleet' | 'guard';
export type Phone = Awaited<ReturnType<typeof startPhone>>;
type Navigation = NavigationContainerRef<ParamListBase>;

// The demonstration's own hour, on a working day's afternoon.
process.env.TZ = 'Africa/Douala';
const START = new Date(2026, 2, 10, 15).getTime();

/** The module behind React Native's flags is not stood in for; without it they keep their usual values. */
const HARMLESS = /Could not access feature flag/;
const LOG_LEVEL_ERROR = 3;

/** Installs a flavour and starts it as Android does. `modules` take the place of the native ones of those names. */
export async function startPhone(flavor: Flavor, modules: Modules = {}) {
  const faults = new Set<string>();
  function onFault(fault: unknown) {
    const { stack = fault } = Object(fault) as Partial<Error>;
    const text = String(stack).split('\n').slice(0, 4).join('\n');
    if (!HARMLESS.test(text)) faults.add(text);
  }

  const script = await androidScript(flavor);
  const clock = createClock(START, onFault);
  const demo = createDemo({ now: clock.now });
  const views = createViews(clock, await createLayout(SCREEN), onFault);
  const network = createNetwork(demo, (name, event) => {
    clock.later(() => bundle.__rctDeviceEventEmitter.emit(name, event));
  });
  const disk = emptyDisk();
  const { media, modules: mediaModules } = createMedia(network.download);
  const bundle = runBundle(script, {
    ...clock.globals,
    nativeFabricUIManager: views.uiManager,
    nativeModuleProxy: reactNativeModules(
      { clock, measuring: views.measuring, onFault },
      { ...network.modules, ...modules },
    ),
    expo: expoModules({ onFault }, { ...storeModules(disk, clock), ...mediaModules, ...modules }),
    nativeLoggingHook: (text: string, level: number) => level >= LOG_LEVEL_ERROR && onFault(text),
    RN$handleException: (failure: unknown) => (onFault(failure), true),
    RN$Bridgeless: true,
    RN$registerCallableModule() {},
    RN$LegacyInterop_UIManager_getConstants: () => ({}),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => null,
    __nativeComponentRegistry__hasComponent: () => true,
  });
  clock.later(demo.advance, 1000, 1000);
  bundle.RN$AppRegistry.runApplication('main', { rootTag: 1, initialProps: {}, fabric: true });
  await clock.pass(4000);

  const texts = (within?: View[]) => views.all(within).flatMap(({ props }) => (props.text ? String(props.text) : []));

  /** The topmost control of that name. */
  function control(name: string) {
    const says = (view: View) => view.props.focusable && texts([view]).includes(name);
    const found = views.all().findLast((view) => view.props.accessibilityLabel === name || says(view));
    if (!found) throw new Error(`Nothing is called "${name}" here: ${texts().join(' | ')}`);
    return found;
  }

  async function press(name: string) {
    views.send(control(name), 'topClick');
    await clock.pass(600);
  }

  async function type(name: string, text: string) {
    views.send(control(name), 'topChange', { text, eventCount: 1 });
    await clock.pass(50);
  }

  /** Moves everything that scrolls as far as it goes. */
  async function scrollToEnds() {
    for (const view of views.all()) if (view.type.endsWith('ScrollView')) views.scroll(view, Infinity, Infinity);
    await clock.pass(500);
  }

  /** What the navigation's container hands down to its screens. */
  function navigation() {
    for (const view of views.all()) {
      for (let fiber: Fiber | null = view.fiber; fiber; fiber = fiber.return) {
        const value = fiber.memoizedProps?.value;
        if (Object.hasOwn(Object(value), 'getRootState')) return value as Navigation;
      }
    }
    throw new Error(`No page is open: ${texts().join(' | ')}`);
  }

  return {
    demo,
    disk,
    media,
    views,
    exchanges: network.exchanges,
    now: clock.now,
    pass: clock.pass,
    texts,
    press,
    scrollToEnds,
    navigation,
    /** Android runs no timer in the background: a test that lets time pass there sees more than a phone would do. */
    async goToBackground() {
      bundle.__rctDeviceEventEmitter.emit('appStateDidChange', { app_state: 'background' });
      await clock.pass(0);
    },
    async turnSideways() {
      const turned = { ...SCREEN, width: SCREEN.height, height: SCREEN.width };
      views.turn(turned);
      bundle.__rctDeviceEventEmitter.emit('didUpdateDimensions', { window: turned, screen: turned });
      await clock.pass(100);
    },
    async signIn(user: string) {
      await type('Username or email', user);
      await type('Password', 'demo');
      await press('Sign in');
      await clock.pass(3000);
    },
    /** What went wrong since the last call: failures that nothing caught, and what was reported as an error. */
    takeFaults() {
      const taken = [...faults];
      faults.clear();
      return taken;
    },
  };
}
