// The phone's half of the app, without a phone: its bundles for Android and iOS run in Node, on stand-ins for all native
// modules, and some people walk through them. `npm run phone ios` takes one system.
import { spawn } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { createServer } from 'node:net';
import { bundleNode } from './node_bundle.mjs';
import { ensurePackages } from './packages.mjs';

ensurePackages();
const folder = 'node_modules/.cache/phone';
const systems = process.argv[2] ? [process.argv[2]] : ['android', 'ios'];
const walks = {
  android: ['visitor 13800100025', 'writer 月老阿诚', 'pages 陈默 1/2', 'pages 何以南 2/2'],
  ios: ['visitor 13800100034', 'writer 月老书恒', 'called 苏念', 'pages 周慕白 1/2', 'pages 罗家明 2/2'],
};

const begin = Date.now();
const platforms = systems.flatMap((system) => ['--platform', system]);
const quiet = { CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_PUBLIC_LAB: '1' };
const expo = [
  'node_modules/expo/bin/cli',
  'export',
  ...platforms,
  '--no-bytecode',
  '--no-minify',
  '--output-dir',
  folder,
];
const exported = await run(expo, quiet);
if (exported.code) {
  console.log(exported.said);
  process.exit(1);
}

const PORT = String(await freePort());
const server = spawn(process.execPath, [await bundleNode('sandbox/main.ts')], {
  env: { ...process.env, PORT, PAGES: folder },
  stdio: ['ignore', 'ignore', 'inherit'],
});
process.on('exit', () => server.kill());
while (!(await fetch(`http://localhost:${PORT}/sandbox/codes`).catch(() => undefined))?.ok)
  await new Promise((next) => setTimeout(next, 200));

// Whoever is called has to be certified.
const certified = JSON.stringify({ name: '苏念', state: 'certified' });
await fetch(`http://localhost:${PORT}/sandbox/account`, { method: 'POST', body: certified });

let failed = false;
for (const [system, results] of await Promise.all(systems.map(async (system) => [system, await walk(system)]))) {
  console.log(system === 'ios' ? 'iPhone' : 'Android');
  for (const { said, code } of results) {
    console.log(said.trimEnd());
    failed ||= code !== 0;
  }
}
console.log(`${failed ? 'Something failed' : 'All passed'}, ${Math.round((Date.now() - begin) / 1000)} s`);
process.exit(failed ? 1 : 0);

function walk(system) {
  const scripts = `${folder}/_expo/static/js/${system}`;
  const BUNDLE = `${scripts}/${readdirSync(scripts).find((name) => name.endsWith('.js'))}`;
  const env = { OS: system, PORT, EXPORT: folder, BUNDLE };
  // A call takes both systems.
  const ways = systems.length > 1 ? walks[system] : walks[system].filter((way) => !way.startsWith('called'));
  return Promise.all(
    ways.map((way) => run(['e2e/phone/walk.mjs', ...way.split(' ')], { ...env, CALLS: systems.length > 1 ? '1' : '' })),
  );
}

/** Runs a script of Node's, and gives what it said. */
function run(args, env) {
  const child = spawn(process.execPath, args, { env: { ...process.env, ...env } });
  let said = '';
  child.stdout.on('data', (text) => (said += text));
  child.stderr.on('data', (text) => (said += text));
  return new Promise((done) => child.on('close', (code) => done({ said, code })));
}

function freePort() {
  return new Promise((done) => {
    const probe = createServer().listen(0, '127.0.0.1', () => {
      const { port } = probe.address();
      probe.close(() => done(port));
    });
  });
}
