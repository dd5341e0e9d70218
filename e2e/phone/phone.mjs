import { readFileSync } from 'node:fs';
import { app, guarded, run, told, uncaught } from './engine.mjs';
import './modules/device.mjs';
import './modules/files.mjs';
import './modules/network.mjs';
import { begin } from './modules/react_native.mjs';
import './modules/sound.mjs';
import './modules/sqlite.mjs';
import './modules/webrtc.mjs';

/** Starts the app's bundle. `lab` opens one of the pages for trying things out. */
export function start(bundle, lab) {
  if (lab) app.location = { search: `?${new URLSearchParams(lab)}` };
  guarded(() => run(readFileSync(bundle, 'utf8'), 'app.js'));
  begin();
}

/** What the app says of an error that it has caught, but can't have expected. */
const BROKEN = /\b(Type|Reference|Syntax)Error\b/;
const CRASH = /EXCEPTION CAUGHT/;

/** What went wrong since one last asked, each once. */
export function faults() {
  const errors = uncaught.splice(0).map((error) =>
    String(error?.stack ?? error)
      .split('\n')
      .slice(0, 3)
      .join(' '),
  );
  const lines = told.splice(0).map(([, text]) => text);
  return [...new Set([...errors, ...lines.filter((line, i) => BROKEN.test(line) || CRASH.test(lines[i - 1]))])];
}
