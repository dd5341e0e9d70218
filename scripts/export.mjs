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

/** Expo has a browser run what several pages share before the first page, which does without. Here it comes after. */
export function shareLater(folder) {
  const page = `${folder}/index.html`;
  const html = readFileSync(page, 'utf8');
  const shared = html.match(/<script src="[^"]*__common[^"]*" defer><\/script>/)?.[0] ?? '';
  writeFileSync(page, html.replace(shared, '').replace('</body>', `${shared}</body>`));
}
