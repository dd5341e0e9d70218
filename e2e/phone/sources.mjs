import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';

/**
 * What native modules offer, read from their sources: each gives the names of its functions, with true for those that
 * answer with a promise. A function that isn't there on this system doesn't exist for the app either.
 */

export const isIos = process.env.OS === 'ios';

/** The packages whose native half this system's build takes in. */
const linked = new Set(JSON.parse(readFileSync(`${process.env.BUILD}/${process.env.OS}.json`, 'utf8')));

function read(path) {
  const [, name] = /^(?:node_modules|modules)\/((?:@[^/]+\/)?[^/]+)/.exec(path);
  if (!linked.has(name)) throw new Error(`${name} is not linked on this system`);
  return readFileSync(path, 'utf8');
}

export function* filesIn(folder, ending) {
  for (const entry of readdirSync(folder, { withFileTypes: true })) {
    const path = join(folder, entry.name);
    if (entry.isDirectory() && !/test/i.test(entry.name)) yield* filesIn(path, ending);
    else if (entry.isFile() && path.endsWith(ending)) yield path;
  }
}

/** An interface in TypeScript or Flow, from which React Native and Nitro make both native halves. */
export function ofInterface(path, name = 'Spec') {
  const text = read(path);
  const begin = text.search(new RegExp(`interface ${name}\\b`));
  const body = text.slice(begin, text.indexOf('\n}\n', begin));
  const members = body.matchAll(/^ {2}\+?(\w+)\??(?:: *)?\(([\s\S]*?)(?=^ {2}[+\w/]|$(?![\s\S]))/gm);
  return Object.fromEntries([...members].map(([, member, type]) => [member, /=> Promise|\): Promise/.test(type)]));
}

/** The modules of a package by the names under which the app asks for them. */
export function specsIn(folder) {
  const specs = {};
  for (const path of filesIn(folder, '')) {
    if (!/^Native.*\.(js|ts)$/.test(basename(path))) continue;
    const text = read(path);
    const [, name] = /TurboModuleRegistry\.get\w*<Spec>\(\s*'(\w+)'/.exec(text) ?? [];
    // Some differ between the systems: NativeStatusBarManagerAndroid.js, NativeStatusBarManagerIOS.js
    if (name && !(isIos ? /Android\.\w+$/ : /IOS\.\w+$/).test(path)) specs[name] = ofInterface(path);
  }
  return specs;
}

/** A module of the older kind, which declares its functions in Java or Objective-C: a file, or a folder of them. */
const found = (paths, method) =>
  Object.fromEntries(
    [...paths].flatMap((path) =>
      [...read(path).matchAll(method)].map(([, name, args]) => [name, /resolver|Promise /.test(args)]),
    ),
  );
export const ofJava = (path) => found([path], /@ReactMethod.*\s+public \w+ (\w+)(\(.*\))/g);
export const ofObjectiveC = (folder) => found(filesIn(folder, '.m'), /^RCT_EXPORT_\w*METHOD\((\w+)([\s\S]*?)\{$/gm);

export function ofWebrtc() {
  const root = 'node_modules/react-native-webrtc';
  const own = isIos
    ? ofObjectiveC(`${root}/ios/RCTWebRTC`)
    : ofJava(`${root}/android/src/main/java/com/oney/WebRTCModule/WebRTCModule.java`);
  return { addListener: false, removeListeners: false, ...own };
}

/** Expo's modules by name, as their definitions in Kotlin and Swift say: functions, properties, classes and views. */
export function expoModules() {
  const modules = {};
  for (const entry of linked)
    if (/^expo(-|$)/.test(entry))
      try {
        for (const path of filesIn(
          `node_modules/${entry}/${isIos ? 'ios' : 'android/src/main'}`,
          isIos ? '.swift' : '.kt',
        ))
          readDefinition(path, modules);
      } catch (error) {
        if (error.code !== 'ENOENT') throw error; // it has no native half here
      }
  return modules;
}

const empty = () => ({ functions: {}, statics: {}, properties: [], events: [] });

function readDefinition(path, modules) {
  const text = read(path);
  const begin = text.search(/ModuleDefinition\s*\{|func definition\(\) -> ModuleDefinition/);
  if (begin < 0 || /Tests|DevMenu|DevLauncher/.test(path)) return;
  const body = text.slice(begin).replace(/\bEvents\([^)]*\)/g, (events) => events.replace(/\s+/g, ' '));
  const [, quoted, constant] = /\bName\((?:"(\w+)"|(\w+))\)/.exec(body) ?? [];
  const name =
    quoted ?? new RegExp(`${constant} = "(\\w+)"`).exec(text)?.[1] ?? /class (\w+?)(?:Module)?\b/.exec(text)?.[1];
  /** Some make a whole table of constants: its names stand elsewhere. */
  const module = { ...empty(), classes: {}, views: {}, hasTable: /\bConstants\b\s*[({]/.test(body) };
  modules[name] = module;
  const open = [{ depth: 0, into: module }];
  let depth = 0;
  for (const line of body.split('\n')) {
    const part = /\b(Class|View)(?:<\w+>)?\((?:"(\w+)"\s*,?\s*)?(?:(\w+)(?:::class|\.self))?/.exec(line);
    if (part) {
      const into = empty();
      module[part[1] === 'Class' ? 'classes' : 'views'][part[2] ?? part[3]] = into;
      open.push({ depth, into });
    }
    const { into } = open.at(-1);
    const [, isStatic, isAsync, called] = /\b(Static)?(Async)?Function(?:<[^>]*>)?\(\s*"(\w+)"/.exec(line) ?? [];
    if (called) (isStatic ? into.statics : into.functions)[called] = !!isAsync;
    const [, property] = /\b(?:Property|Constant|Prop)(?:<[^>]*>)?\(\s*"(\w+)"/.exec(line) ?? [];
    if (property) into.properties.push(property);
    if (/\bEvents\(/.test(line)) into.events.push(...[...line.matchAll(/"(\w+)"/g)].map(([, event]) => event));
    for (const sign of line.replace(/"[^"]*"/g, '')) depth += sign === '{' ? 1 : sign === '}' ? -1 : 0;
    if (open.length > 1 && depth <= open.at(-1).depth && /\}/.test(line)) open.pop();
  }
}
