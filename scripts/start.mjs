// The app and its stand-in server: the server at PORT, which also serves the app, the bundler one port above.
import { spawn } from 'node:child_process';
import { ensurePackages } from './packages.mjs';
import { isFree } from './ports.mjs';

ensurePackages();
const port = Number(process.env.PORT ?? 8080);
for (const needed of [port, port + 1]) {
  if (await isFree(needed)) continue;
  console.error(`Port ${needed} is taken. "PORT=${port + 10} npm start" takes others.`);
  process.exit(1);
}

const env = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', BROWSER: 'none', PORT: String(port) };
const run = (...args) => spawn(process.execPath, args, { stdio: 'inherit', env });

const children = [
  run('node_modules/expo/bin/cli', 'start', '--localhost', '--port', String(port + 1)),
  run('scripts/sandbox.mjs'),
];
const stop = () => {
  for (const child of children) child.kill();
};
for (const child of children) child.on('exit', stop);
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);
