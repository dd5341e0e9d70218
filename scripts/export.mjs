import { spawn } from 'node:child_process';

/** Exports the app for the browser into `folder`; `entry` puts another page in its place. */
export function exportPages(folder, entry) {
  const env = {
    ...process.env,
    CI: '1',
    EXPO_OFFLINE: '1',
    EXPO_NO_TELEMETRY: '1',
    EXPO_PUBLIC_LAB: '1',
    ...(entry && { ENTRY: entry }),
  };
  const args = ['node_modules/expo/bin/cli', 'export', '--platform', 'web', '--output-dir', folder];
  const child = spawn(process.execPath, args, { env, stdio: ['ignore', 'ignore', 'inherit'] });
  return new Promise((done, fail) =>
    child.on('close', (code) => (code ? fail(new Error(`The export of ${folder} failed`)) : done(folder))),
  );
}
