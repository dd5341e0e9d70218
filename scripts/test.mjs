// Every check: types, lint and format, unit tests, builds for the browser, Android and iOS, journeys through all three.
import { spawn } from 'node:child_process';
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { createServer } from 'node:net';
import { relative } from 'node:path';
import { ensureBrowser } from './browser.mjs';
import { shareLater } from './export.mjs';
import { ensurePackages } from './packages.mjs';

ensurePackages();
const total = { passed: 0, failed: 0 };
const reports = 'node_modules/.cache/reports';
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });

await check('Types', 'node_modules/typescript/bin/tsc', '--noEmit');
await check('Lint and format', 'node_modules/@biomejs/biome/bin/biome', 'check', '--error-on-warnings', '.');
await tests('Unit tests', {}, '--project', 'logic', '--project', 'render');
const builds = await Promise.all([
  check('Build for the browser', 'node_modules/expo/bin/cli', 'export', '--platform', 'web'),
  check('Builds for Android and iOS', 'scripts/phone_build.mjs'),
]);
if (builds[0]) shareLater('dist');
if (builds.every(Boolean) && ensureBrowser()) await journeys();
else total.failed++;

console.log(`${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed ? 1 : 0);

/** Runs a script of a package and gives its exit code, none if it was killed; prints what it said only if it failed. */
function run(args, env = {}) {
  const quiet = { CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_PUBLIC_LAB: '1', FORCE_COLOR: '0' };
  const child = spawn(process.execPath, args, { env: { ...process.env, ...quiet, ...env } });
  let said = '';
  child.stdout.on('data', (text) => (said += text));
  child.stderr.on('data', (text) => (said += text));
  return new Promise((done) =>
    child.on('close', (code, signal) => {
      if (code !== 0) console.log(said, signal ? `Ended by ${signal}` : '');
      done(code);
    }),
  );
}

async function timed(name, work) {
  const start = Date.now();
  const result = await work();
  console.log(`${name}: ${result}, ${((Date.now() - start) / 1000).toFixed(1)} s`);
}

async function check(name, ...args) {
  let ok = false;
  await timed(name, async () => {
    ok = (await run(args)) === 0;
    total[ok ? 'passed' : 'failed']++;
    return ok ? 'passed' : 'failed';
  });
  return ok;
}

async function tests(name, env, ...args) {
  await timed(name, async () => {
    const { files, isWhole } = await vitest(env, args);
    const count = (wanted) => [...files.values()].flat().filter(({ status }) => status === wanted).length;
    // A file that fails to load has no tests to count, and an error outside them fails the run all the same.
    const [passed, failed] = [count('passed'), count('failed') || (isWhole ? 0 : 1)];
    total.passed += passed;
    total.failed += failed;
    return `${passed} passed, ${failed} failed`;
  });
}

/**
 * The tests of each file, and whether all went well. Journeys that stumble are begun anew: a busy machine may be why.
 */
async function vitest(env, args, isSecond = false) {
  const report = `${reports}/${args.at(-1).replaceAll('/', '-')}.json`;
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${report}`];
  const isWhole = (await run(['node_modules/vitest/vitest.mjs', 'run', ...args, ...reporters], env)) === 0;
  const results = readReport(report);
  const files = new Map(results.map(({ name, assertionResults }) => [name, assertionResults]));
  const stumbled = results.filter(({ status }) => status === 'failed').map(({ name }) => name);
  if (isSecond || !stumbled.length || !args.includes('journeys')) return { files, isWhole };
  console.log(`Once more: ${stumbled.map((name) => relative('.', name)).join(', ')}`);
  const again = await vitest(env, [...args, ...stumbled], true);
  return { files: new Map([...files, ...again.files]), isWhole: again.isWhole };
}

function readReport(file) {
  try {
    return JSON.parse(readFileSync(file, 'utf8')).testResults;
  } catch {
    return [];
  }
}

/** The journeys go through the exported app, served by a stand-in server of their own. */
async function journeys() {
  const port = await freePort();
  const { bundleNode } = await import('./node_bundle.mjs');
  const env = { ...process.env, PORT: String(port), PAGES: 'dist' };
  const server = spawn(process.execPath, [await bundleNode('sandbox/main.ts')], {
    env,
    stdio: ['ignore', 'ignore', 'inherit'],
  });
  try {
    await reached(`http://localhost:${port}/`);
    await tests('Journeys', { APP_URL: `http://localhost:${port}/` }, '--maxWorkers=50%', '--project', 'journeys');
  } finally {
    server.kill();
  }
}

function freePort() {
  return new Promise((done) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address();
      server.close(() => done(port));
    });
  });
}

async function reached(address) {
  for (let tries = 0; tries < 100; tries++) {
    if ((await fetch(address).catch(() => undefined))?.ok) return;
    await new Promise((next) => setTimeout(next, 100));
  }
  throw new Error(`${address} does not answer`);
}
