import { readFileSync } from 'node:fs';
import vm from 'node:vm';

import lacks from '../../tools/lint/phone_engine';

const missing = [
  ...lacks.missingOfArrays.map((name) => `Array.prototype.${name}`),
  ...Object.entries(lacks.missingMembers).flatMap(([owner, names]) => names.map((name) => `${owner}.${name}`)),
  ...lacks.missingGlobals.map((name) => `globalThis.${name}`),
];

/** Takes away what Node's engine has and the phone's has not, and sets the date by the phone's clock. */
const PREPARATION = `
  globalThis.window = globalThis.global = globalThis;
  {
    const iterators = Object.getPrototypeOf(Object.getPrototypeOf([].values()));
    for (const helper of Object.getOwnPropertyNames(iterators)) delete iterators[helper];
    ${missing.map((name) => `delete ${name};`).join(' ')}

    const now = nativePerformanceNow;
    Date.now = now;
    globalThis.Date = new Proxy(Date, {
      construct: (real, given, made) => Reflect.construct(real, given.length ? given : [now()], made),
    });
  }`;

/** What a bundle leaves behind for the native side to call. */
export interface Bundle {
  RN$AppRegistry: { runApplication(name: string, options: object): void };
  __rctDeviceEventEmitter: { emit(name: string, event: unknown): void };
}

const scripts = new Map<string, vm.Script>();

/** Runs a bundle among the given globals and the language's own: those of a browser and of Node are not there. */
export function runBundle(file: string, globals: object): Bundle {
  const context = vm.createContext({
    atob,
    btoa,
    TextEncoder,
    // Makes React Native keep the engine's own promises, as on a phone.
    HermesInternal: { hasPromise: () => true },
    ...globals,
  });
  vm.runInContext(PREPARATION, context);
  const script = scripts.get(file) ?? new vm.Script(readFileSync(file, 'utf8'), { filename: file });
  scripts.set(file, script);
  script.runInContext(context);
  return context as Bundle;
}
