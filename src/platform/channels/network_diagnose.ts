import { provideEvents, provideMethods } from '#/platform/channel';

interface Config {
  ping_list: string[];
  http_download_list: { url: string; max_data_size: number; max_duration: number }[];
}

const PATIENCE = 5000;

let tell: (line: string) => void = () => {};
let running: AbortController | undefined;

provideEvents('com.tesmar.morva/network_diagnose_event', (send) => {
  tell = send;
  return () => {
    tell = () => {};
  };
});

provideMethods('com.tesmar.morva/network_diagnose', () => ({
  /** Reaches the hosts one after the other and loads a file. Gives the report. */
  async startAnalyze({ uid, config }: { uid: string; config: Config }): Promise<string> {
    running?.abort();
    const run = new AbortController();
    running = run;
    const report = [`uid: ${uid}`, new Date().toISOString()];
    const add = (line: string) => {
      report.push(line);
      tell(`${line}\n`);
    };
    for (const host of config.ping_list) {
      const address = host.includes('://') ? host : `https://${host}/`;
      const ms = await timed(run, (signal) => fetch(address, { method: 'HEAD', mode: 'no-cors', signal }));
      add(`${new URL(address).host} ${ms === undefined ? '无法连接' : `${ms} ms`}`);
    }
    for (const { url, max_duration } of config.http_download_list) {
      let size = 0;
      const load = async (signal: AbortSignal) => {
        size = (await (await fetch(url, { signal })).arrayBuffer()).byteLength;
      };
      const ms = await timed(run, load, max_duration);
      add(ms === undefined ? '下载失败' : `下载 ${size} B, ${Math.round(size / Math.max(1, ms))} KB/s`);
    }
    return report.join('\n');
  },

  release: () => running?.abort(),
}));

/** Milliseconds that something took; none if it failed, or took too long. */
async function timed(run: AbortController, work: (signal: AbortSignal) => Promise<unknown>, patience = PATIENCE) {
  if (run.signal.aborted) return;
  const step = new AbortController();
  const end = () => step.abort();
  const timer = setTimeout(end, patience);
  run.signal.addEventListener('abort', end);
  const start = Date.now();
  try {
    await work(step.signal);
    return Date.now() - start;
  } catch {
  } finally {
    clearTimeout(timer);
    run.signal.removeEventListener('abort', end);
  }
}
