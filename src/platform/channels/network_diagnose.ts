import { provideEvents, provideMethods } from '#/platform/channel';

interface Transfer {
  url: string;
  max_duration: number;
}

interface Config {
  ping_list: string[];
  http_download_list: Transfer[];
  http_upload_list: Transfer[];
}

/** Milliseconds until a host counts as unreachable. */
const PATIENCE = 5000;
/** The size of the test upload in bytes: small, for mobile networks. */
const SENT = 256 << 10;

let tell: (line: string) => void = () => {};
let running: AbortController | undefined;

provideEvents('com.tesmar.morva/network_diagnose_event', (send) => {
  tell = send;
  return () => {
    tell = () => {};
  };
});

provideMethods('com.tesmar.morva/network_diagnose', () => ({
  /** Connects to each host, downloads and uploads the test files, and returns the report. */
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
    const transfer = async (what: string, { url, max_duration }: Transfer, init: RequestInit) => {
      let size = 0;
      const send = async (signal: AbortSignal) => {
        const answer = await fetch(url, { ...init, signal });
        if (!answer.ok) throw new Error(String(answer.status));
        size = init.body ? SENT : (await answer.arrayBuffer()).byteLength;
      };
      const ms = await timed(run, send, max_duration);
      add(ms === undefined ? `${what}失败` : `${what} ${size} B, ${Math.round(size / Math.max(1, ms))} KB/s`);
    };
    for (const test of config.http_download_list) await transfer('下载', test, {});
    for (const test of config.http_upload_list)
      await transfer('上传', test, { method: 'POST', body: new Uint8Array(SENT) });
    return report.join('\n');
  },

  release: () => running?.abort(),
}));

/** How long `work` took in milliseconds. Undefined if it failed or exceeded `patience`. */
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
