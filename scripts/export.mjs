import { spawn } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';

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
    child.on('close', (code) => {
      if (code) return fail(new Error(`The export of ${folder} failed`));
      shareLater(folder);
      done(folder);
    }),
  );
}

/**
 * Expo has a browser read what several pages share before the first one, which does without: src/base/first_paint.ts.
 */
export function shareLater(folder) {
  const page = `${folder}/index.html`;
  const shared = /<script src="([^"]*__common[^"]*)" defer><\/script>/;
  writeFileSync(page, readFileSync(page, 'utf8').replace(shared, '<link id="shared" rel="prefetch" href="$1">'));
}
