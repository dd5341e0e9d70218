// All of the phones' app that can be built without Android's and Apple's own tools: its bundles and their bytecode, the
// native projects, and the list of packages that these link. Journeys run on it: e2e/phone/README.md.
import { spawn } from 'node:child_process';
import { copyFileSync, mkdirSync, mkdtempSync, readdirSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { resolve } from 'node:path';

const FOLDER = 'node_modules/.cache/phone';
const SYSTEMS = ['android', 'ios'];
const EXPO = resolve('node_modules/expo/bin/cli');
const HERMES = { linux: 'linux64-bin/hermesc', darwin: 'osx-bin/hermesc', win32: 'win64-bin/hermesc.exe' };

mkdirSync(FOLDER, { recursive: true });
await Promise.all([makeBundles(), makeProjects(), ...SYSTEMS.map(listLinked)]);

async function makeBundles() {
  const platforms = SYSTEMS.flatMap((system) => ['--platform', system]);
  const readable = ['--no-bytecode', '--no-minify'];
  await run(EXPO, ['export', ...platforms, ...readable, '--output-dir', `${FOLDER}/app`]);
  const compiler = `node_modules/hermes-compiler/hermesc/${HERMES[process.platform]}`;
  await Promise.all(
    SYSTEMS.map((system) => {
      const scripts = `${FOLDER}/app/_expo/static/js/${system}`;
      const bundle = `${scripts}/${readdirSync(scripts)[0]}`;
      // Only to see that the engine takes all of it: what makes it fast takes five times as long.
      return run(compiler, ['-w', '-O0', '-emit-binary', '-out', `${FOLDER}/${system}.hbc`, bundle]);
    }),
  );
}

/** In a folder of their own: here they would be taken for the project's. */
async function makeProjects() {
  const folder = mkdtempSync(`${tmpdir()}/native-`);
  for (const name of readdirSync('.'))
    if (!/^\.|^(android|ios|dist|package\.json)$/.test(name)) symlinkSync(resolve(name), `${folder}/${name}`);
  copyFileSync('package.json', `${folder}/package.json`); // it may be changed
  await run(EXPO, ['prebuild', '--no-install'], { cwd: folder });
  rmSync(folder, { recursive: true });
}

async function listLinked(system) {
  const link = async (what, platform) =>
    JSON.parse(
      await run('node_modules/expo-modules-autolinking/bin/expo-modules-autolinking.js', [
        what,
        '--json',
        '--platform',
        platform,
      ]),
    );
  const [{ modules }, { dependencies }] = await Promise.all([
    link('resolve', system === 'ios' ? 'apple' : system),
    link('react-native-config', system),
  ]);
  const names = ['react-native', ...Object.keys(dependencies), ...modules.map(({ packageName }) => packageName)];
  writeFileSync(`${FOLDER}/${system}.json`, JSON.stringify(names));
}

/** Returns its output. */
function run(command, args, options = {}) {
  const env = { ...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_PUBLIC_LAB: '1' };
  const child = spawn(command, args, { env, stdio: ['ignore', 'pipe', 'inherit'], ...options });
  let said = '';
  child.stdout.on('data', (text) => (said += text));
  return new Promise((done) =>
    child.on('close', (code) => {
      if (code === 0) return done(said);
      console.log(said);
      process.exit(1);
    }),
  );
}
