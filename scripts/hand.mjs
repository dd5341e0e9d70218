#!/usr/bin/env node
// Uses the running app from a shell, window by window: e2e/hand.ts tells how. `up` starts servers and browser of their
// own.
import { spawn } from 'node:child_process';
import { closeSync, openSync } from 'node:fs';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { setTimeout as wait } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import { isFree } from './ports.mjs';

const [port = '', ...command] = process.argv.slice(2);
const [socketPath, logPath] = [`${tmpdir()}/hand-${port}.sock`, `${tmpdir()}/hand-${port}.log`];

function say(words) {
  return new Promise((done, fail) => {
    const sent = request({ socketPath, method: 'POST', path: '/' }, (response) => {
      let text = '';
      response.on('data', (part) => (text += part));
      response.on('end', () => done({ text, isDone: response.statusCode === 200 }));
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
  if (!(await isFree(port))) return { text: `Port ${port} is taken by another program. Choose another port.\n` };
  const { ensurePackages } = await import('./packages.mjs');
  ensurePackages();
  const { ensureBrowser } = await import('./browser.mjs');
  if (!ensureBrowser()) process.exit(1);
  const file = await bundle('e2e/hand.ts');
  await bundle('sandbox/main.ts');
  const log = openSync(logPath, 'w');
  const env = { ...process.env, BUNDLER: process.env.BUNDLER ?? '8081', SOCKET: socketPath };
  const stdio = ['ignore', log, log];
  const hand = spawn(process.execPath, ['--enable-source-maps', file], { detached: true, stdio, env });
  hand.unref();
  closeSync(log);
  while (hand.exitCode === null) {
    const answer = await say(['windows']).catch(() => wait(200));
    if (answer) return answer;
  }
  return { text: `It did not start: see ${logPath}\n` };
}

if (command[0] === 'renew') await bundle('sandbox/main.ts');
const isThere = () => say(['windows']).catch(() => undefined);
const answer =
  command[0] === 'up'
    ? ((await isThere()) ?? (await up()))
    : await say(command).catch(() => ({ text: `Nobody is at ${port}: "hand ${port} up"\n` }));
process.stdout.write(answer.text);
process.exitCode = answer.isDone ? 0 : 1;
