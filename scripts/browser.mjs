import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter } from 'node:path';

const COMMANDS = ['chromium', 'google-chrome', 'google-chrome-stable', 'chromium-browser'];
const MAC_APPS = ['Google Chrome', 'Chromium', 'Microsoft Edge'];

/** The path of the browser that CHROMIUM names, else of the first that is installed. */
export function findBrowser() {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const places = [
    ...folders.flatMap((folder) => COMMANDS.map((name) => `${folder}/${name}`)),
    ...MAC_APPS.map((name) => `/Applications/${name}.app/Contents/MacOS/${name}`),
  ];
  return process.env.CHROMIUM || places.find(existsSync);
}

const run = (command, args) => spawnSync(command, args, { encoding: 'utf8' });

/** Macs bring such fonts along, but no command that tells. */
const hasFont = (language) => process.platform !== 'linux' || run('fc-list', [`:lang=${language}`]).stdout?.trim();

const NEEDED = [
  { package: 'chromium', there: findBrowser },
  { package: 'fonts-noto-cjk', there: () => hasFont('zh') },
  { package: 'fonts-noto-color-emoji', there: () => hasFont('und-zsye') },
];

/** The journeys need a Chromium and Chinese fonts. Installs them where the system's package manager may. */
export function ensureBrowser() {
  const missing = NEEDED.filter(({ there }) => !there()).map((needed) => needed.package);
  if (!missing.length) return true;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log(`Installing ${missing.join(', ')} …`);
    run('apt-get', ['update']);
    run('apt-get', ['install', '-y', '--no-install-recommends', ...missing]);
    if (NEEDED.every(({ there }) => there())) return true;
  }
  console.error(
    `The journeys need these packages of your system: ${missing.join(', ')}. (CHROMIUM names a browser elsewhere.)`,
  );
  return false;
}
