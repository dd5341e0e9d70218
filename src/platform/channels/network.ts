import { settings } from '#/config/settings';
import { PlatformError, provideMethods } from '#/platform/channel';
import { files } from '#/platform/storage/files';

/** Default timeouts in milliseconds. */
const CONNECT = 5000;
const READ = 10_000;
/** The slowest expected upload, in bytes per millisecond. */
const SLOWEST = 20;

interface Request {
  url: string;
  body?: Record<string, unknown> | null;
  headers?: Record<string, string> | null;
  connectTimeout?: number | null;
  readTimeout?: number | null;
}

const timedOut = () => new PlatformError('-1001', '请求超时');
const unreachable = () => new PlatformError('-1009', '网络连接失败');
let logged = false;

/** Restarts the timeout of each open request, in the order in which they were sent. */
const open = new Set<() => void>();

/** Returns the answer's text. The code of a failure is the HTTP status, or a number below 0. */
async function answerOf(url: string, init: RequestInit, patience: number): Promise<string> {
  const aborter = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const wait = () => {
    clearTimeout(timer);
    timer = setTimeout(() => aborter.abort(), patience);
  };
  wait();
  open.add(wait);
  try {
    const answer = await fetch(url, { ...init, signal: aborter.signal });
    if (logged) console.debug(init.method, url.split('?')[0], answer.status);
    // Phones send only a few requests at a time: later ones may have been waiting until now.
    const inOrder = [...open];
    for (const waitAnew of inOrder.slice(inOrder.indexOf(wait) + 1)) waitAnew();
    if (!answer.ok) throw new PlatformError(String(answer.status), '服务器异常');
    return await answer.text();
  } catch (error) {
    if (error instanceof PlatformError) throw error;
    throw aborter.signal.aborted ? timedOut() : unreachable();
  } finally {
    clearTimeout(timer);
    open.delete(wait);
  }
}

function send(method: 'GET' | 'POST' | 'PUT', { url, body, headers, connectTimeout, readTimeout }: Request) {
  const init = {
    method,
    headers: body ? { 'Content-Type': 'application/json', ...headers } : { ...headers },
    body: body ? JSON.stringify(body) : undefined,
  };
  return answerOf(url, init, (connectTimeout ?? CONNECT) + (readTimeout ?? READ));
}

export async function upload(url: string, path: string, about: Record<string, string> = {}) {
  const body = await files.read(path).catch(() => {
    throw new PlatformError('-1100', '文件不存在');
  });
  const headers = { 'Content-Type': 'application/octet-stream', ...about };
  const patience = CONNECT + READ + body.length / SLOWEST;
  return answerOf(url, { method: 'POST', headers, body: body as BodyInit }, patience);
}

/** The largest download in bytes: the address may come from another user. */
const LARGEST = 16 << 20;

/** Has no time limit as long as data arrives. */
async function download(url: string, path: string) {
  const aborter = new AbortController();
  let isTooLarge = false;
  let timer = setTimeout(() => aborter.abort(), CONNECT + READ);
  const onProgress = (received: number) => {
    clearTimeout(timer);
    isTooLarge = received > LARGEST;
    if (isTooLarge) aborter.abort();
    else timer = setTimeout(() => aborter.abort(), READ);
  };
  try {
    await files.download(url, path, { signal: aborter.signal, onProgress });
    return url;
  } catch {
    throw aborter.signal.aborted && !isTooLarge ? timedOut() : new PlatformError('-1011', '下载失败');
  } finally {
    clearTimeout(timer);
  }
}

provideMethods('tesmar_network', () => ({
  get: (request: Request) => send('GET', request),
  post: (request: Request) => send('POST', request),
  put: (request: Request) => send('PUT', request),
  upload: ({ url, filePath }: { url: string; filePath: string }) => upload(url, filePath),
  uploadWithType({ filePath, ...about }: { type: string; filePath: string; opt: string; task: string }) {
    return upload(`${settings.hosts.upload}/upload/file?${new URLSearchParams(about)}`, filePath);
  },
  download: ({ url, filePath }: { url: string; filePath: string }) => download(url, filePath),
  setLogEnable({ enableLog }: { enableLog: boolean }) {
    logged = enableLog;
  },
}));
