// Runs the stand-in server alone: PORT its own port, BUNDLER the port of a bundler that runs already.
import { spawn } from 'node:child_process';
import { ensurePackages } from './packages.mjs';

ensurePackages();
const { bundleNode } = await import('./node_bundle.mjs');

let server;
/** Starts the server anew after every change of its files. */
function restart(file) {
  const start = () => {
    server = spawn(process.execPath, ['--enable-source-maps', file], { stdio: 'inherit' });
    server.on(
      'exit',
      (code) => code && console.error('The stand-in server ended. It starts again with the next change.'),
    );
  };
  if (!server || server.exitCode !== null) return start();
  server.removeAllListeners('exit');
  server.on('exit', start);
  server.kill();
}

for (const signal of ['SIGINT', 'SIGTERM'])
  process.on(signal, () => {
    server?.removeAllListeners('exit');
    server?.kill();
    process.exit();
  });

await bundleNode('sandbox/main.ts', { onBuilt: restart });
