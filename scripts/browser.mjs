import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';

const run = (command, args) => spawnSync(command, args, { encoding: 'utf8' });
const found = (command) => run('which', [command]).status === 0;

const NEEDED = [
  {
    package: 'chromium',
    there: () => ['chromium', 'chromium-browser', 'google-chrome'].some(found) || !!process.env.CHROMIUM,
  },
  { package: 'fonts-noto-cjk', there: () => run('fc-list', [':lang=zh']).stdout?.trim() },
  { package: 'fonts-noto-color-emoji', there: () => run('fc-list', []).stdout?.includes('Emoji') },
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
