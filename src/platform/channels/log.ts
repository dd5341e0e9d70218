import { masked } from '#/base/mask';
import { settings } from '#/config/settings';
import { provideEvents, provideMethods } from '#/platform/channel';
import { files } from '#/platform/storage/files';
import { upload } from './network';
import { onShake } from './shake';

/** Lines kept for an upload. */
const KEPT = 5000;

const lines: string[] = [];
const paths = new Set<string>();
const listeners = new Set<(event: unknown) => void>();
const print = [console.info, console.info, console.warn, console.error];
let config = { uid: '', updateResultUrl: '' };
let endShake = () => {};

provideMethods('logger', () => ({
  log({ level, log }: { level: number; log: string }) {
    print[level]?.(log);
    lines.push(`${new Date().toISOString()} ${level} ${log}`);
    if (lines.length > KEPT) lines.splice(0, KEPT / 10);
  },
}));

provideEvents('dorv_log_uploader_url', (send) => {
  listeners.add(send);
  return () => void listeners.delete(send);
});

provideMethods('dorv_log_uploader', () => ({
  init(given: typeof config) {
    config = given;
  },
  addPath: (path: string) => void paths.add(path),
  upload: sendLog,
  registerShake() {
    endShake();
    endShake = onShake(sendLog);
  },
  unRegisterShake: () => endShake(),
  async confirmFetchResult({ effectUrl }: { effectUrl: string }) {
    const body = JSON.stringify({ uid: config.uid, url: effectUrl });
    await fetch(config.updateResultUrl, { method: 'POST', headers: { 'Content-Type': 'application/json' }, body });
  },
}));

async function sendLog() {
  tell({ event: 'start' });
  const log = `${files.cache}/log.txt`;
  try {
    await files.write(log, [`uid ${config.uid}`, ...(await otherLogs()), ...lines].join('\n'));
    tell({ event: 'progress' });
    const { url } = JSON.parse(await upload(`${settings.hosts.upload}/upload/file?type=txt`, log));
    tell({ event: 'result', url: url ?? '' });
  } catch {
    tell({ event: 'result', url: '' });
  }
}

function tell(event: { event: string; url?: string }) {
  for (const listener of [...listeners]) listener(event);
}

/** The content of the files and folders that were added with `addPath`. */
async function otherLogs(): Promise<string[]> {
  const texts: string[] = [];
  for (const path of paths) {
    const names = (await files.list(path).catch(() => [])).map((name) => `${path}/${name}`);
    for (const file of names.length ? names : [path])
      texts.push(`== ${file}`, masked(await files.readText(file).catch(() => 'unreadable')));
  }
  return texts;
}
