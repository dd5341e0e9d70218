import { randomUUID } from 'node:crypto';
import { app, error, guarded, run } from './engine.mjs';
import { answerOf, ask, kindOf } from './permissions.mjs';
import { expoModules, specsIn } from './sources.mjs';

/**
 * Native modules: each has exactly the functions that its sources declare. `fakes` answer for some of them; the others
 * are there and do nothing. A fake for a function that doesn't exist is refused.
 */
const turbo = {};
const expo = {};

function quietly(module, name, isAsync) {
  if (!isAsync) return () => undefined;
  if (!/PermissionsAsync$/.test(name)) return async () => null;
  const kind = kindOf(name) ?? kindOf(module);
  return async () => {
    if (name.startsWith('request')) await ask(kind);
    return answerOf(kind);
  };
}

function withFunctions(into, name, functions, fake = {}) {
  for (const own of Object.keys(fake)) if (!(own in functions)) throw new Error(`${name} has no ${own} on this system`);
  for (const [own, isAsync] of Object.entries(functions)) {
    const value = fake[own] ?? quietly(name, own, isAsync);
    Object.defineProperty(into, own, { value, writable: true, enumerable: true, configurable: true });
  }
  return into;
}

/** A module of React Native's kind, under the name by which the app asks for it. */
export const provide = (name, functions, fake) => {
  turbo[name] = withFunctions({}, name, functions, fake);
};

/** The modules of a package that this system has, by their interfaces. */
export function provideSpecs(folder, fakes) {
  const specs = specsIn(folder);
  for (const [name, fake] of Object.entries(fakes)) {
    if (!specs[name]) throw new Error(`${folder} declares no ${name} on this system`);
    provide(name, specs[name], fake);
  }
}

/** What the app asked for and the phone doesn't have. */
export const missing = new Set();
const lookedUp = (modules) =>
  new Proxy(modules, {
    get(_, name) {
      if (typeof name === 'string' && !(name in modules)) missing.add(name);
      return modules[name] ?? null;
    },
  });
app.nativeModuleProxy = lookedUp(turbo);

// After expo-modules-core/common/cpp: EventEmitter.cpp, NativeModule.cpp, SharedObject.cpp, SharedRef.cpp
const bases = run(`((guarded) => {
  class EventEmitter {
    #listeners = {};
    addListener(event, listener) {
      (this.#listeners[event] ??= new Set()).add(listener);
      return { remove: () => this.removeListener(event, listener) };
    }
    removeListener(event, listener) { this.#listeners[event]?.delete(listener); }
    removeAllListeners(event) { this.#listeners[event]?.clear(); }
    emit(event, ...args) {
      for (const listener of [...(this.#listeners[event] ?? [])]) guarded(() => listener.apply(this, args));
    }
    listenerCount(event) { return this.#listeners[event]?.size ?? 0; }
  }
  class NativeModule extends EventEmitter {}
  let last = 0;
  class SharedObject extends EventEmitter {
    __expo_shared_object_id__ = ++last;
    release() { this.__expo_shared_object_id__ = 0; }
  }
  class SharedRef extends SharedObject {}
  return { EventEmitter, NativeModule, SharedObject, SharedRef };
})`)(guarded);
const extended = run(
  '(Base, begin) => class extends Base { constructor(...args) { super(); begin?.apply(this, args); } }',
);

const declared = expoModules();

/** One of Expo's modules. Of a fake's classes, `begin` stands for the constructor. */
export function provideExpo(name, { classes = {}, statics = {}, constants = {}, ...fake } = {}) {
  const { functions, properties, classes: own, hasTable } = declared[name] ?? {};
  if (!functions) throw new Error(`There is no ${name} on this system`);
  const module = withFunctions(new bases.NativeModule(), name, functions, fake);
  module.__expo_module_name__ = name;
  for (const [constant, value] of Object.entries(constants)) {
    if (!hasTable && !properties.includes(constant)) throw new Error(`${name} has no ${constant} on this system`);
    module[constant] = value;
  }
  for (const [className, parts] of Object.entries(own)) {
    const { begin, ...rest } = Object.getOwnPropertyDescriptors(classes[className]?.prototype ?? {});
    delete rest.constructor;
    const Class = extended(bases.SharedObject, begin?.value);
    const isGetter = ([, { get }]) => get;
    const methods = Object.entries(rest).filter((entry) => !isGetter(entry));
    const fakes = Object.fromEntries(methods.map(([key, { value }]) => [key, value]));
    withFunctions(Class.prototype, `${name}.${className}`, parts.functions, fakes);
    withFunctions(Class, `${name}.${className}`, parts.statics, statics[className]);
    for (const [key, getter] of Object.entries(rest).filter(isGetter)) {
      if (!parts.properties.includes(key)) throw new Error(`${name}.${className} has no ${key} on this system`);
      Object.defineProperty(Class.prototype, key, { ...getter, set: getter.set ?? (() => {}) });
    }
    // An object that was released is gone: Expo's modules refuse it.
    for (const key of Object.keys(parts.functions)) {
      const work = Class.prototype[key];
      Class.prototype[key] = function (...args) {
        if (this.__expo_shared_object_id__) return work.apply(this, args);
        throw error(`${name}.${className}.${key}: cannot use shared object that was already released`);
      };
    }
    module[className] = Class;
  }
  expo[name] = module;
  return module;
}

for (const name of Object.keys(declared)) provideExpo(name);

const viewOf = (name, view) => {
  const module = declared[name];
  const [first] = Object.values(module?.views ?? {});
  const { properties = [], events = [] } = module?.views[view] ?? first ?? {};
  return first && { properties: [...properties, ...module.properties], events };
};

app.expo = Object.assign(run('({})'), bases, {
  modules: lookedUp(expo),
  uuidv4: () => randomUUID(),
  expoModulesCoreVersion: { version: '57.0.0', major: 57, minor: 0, patch: 0 },
  getViewConfig(name, view) {
    const { properties, events } = viewOf(name, view) ?? {};
    if (!properties) return null;
    return {
      validAttributes: Object.fromEntries(properties.map((key) => [key, true])),
      directEventTypes: Object.fromEntries(events.map((key) => [key, { registrationName: key }])),
    };
  },
});
