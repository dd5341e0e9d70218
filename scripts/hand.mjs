#!/usr/bin/env node
// Uses the running app from a shell, window by window: e2e/hand.ts tells how. `up` starts servers and browser of their
// own.
import { spawn } from 'node:child_process';
import { closeSync, openSync } from 'node:fs';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { setTimeout as wait } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';

const [port = '', ...words] = process.argv.slice(2);
const ways = { port, socket: `${tmpdir()}/hand-${port}.sock`, log: `${tmpdir()}/hand-${port}.log` };

function say(words, socketPath = ways.socket) {
  return new Promise((done, fail) => {
    const sent = request({ socketPath, method: 'POST', path: '/' }, (answer) => {
      let text = '';
      answer.on('data', (part) => (text += part));
      answer.on('end', () => done({ text, isDone: answer.statusCode === 200 }));
    });
    sent.on('error', fail);
    sent.end(JSON.stringify({ words, folder: process.cwd() }));
  });
}

async function bundle(entry) {
  process.chdir(fileURLToPath(new URL('..', import.meta.url)));
  process.env.PORT = port;
  const { bundleNode } = await import('./node_bundle.mjs');
  return bundleNode(entry);
}

async function up() {
  const { ensurePackages } = await import('./packages.mjs');
  ensurePackages();
  const { ensureBrowser } = await import('./browser.mjs');
  if (!ensureBrowser()) process.exit(1);
  const file = await bundle('e2e/hand.ts');
  await bundle('sandbox/main.ts');
  const log = openSync(ways.log, 'w');
  const env = { ...process.env, BUNDLER: process.env.BUNDLER ?? '8081', SOCKET: ways.socket };
  spawn(process.execPath, ['--enable-source-maps', file], { detached: true, stdio: ['ignore', log, log], env }).unref();
  closeSync(log);
  for (let tries = 0; tries < 100; tries++) {
    const answer = await say(['windows']).catch(() => wait(200));
    if (answer) return answer;
  }
  return { text: `It did not start: see ${ways.log}\n` };
}

if (words[0] === 'renew') await bundle('sandbox/main.ts');
const isThere = () => say(['windows']).catch(() => undefined);
const answer =
  words[0] === 'up'
    ? ((await isThere()) ?? (await up()))
    : await say(words).catch(() => ({ text: `Nobody is at ${port}: "hand ${port} up"\n` }));
process.stdout.write(answer.text);
process.exitCode = answer.isDone ? 0 : 1;
