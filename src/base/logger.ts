import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';
import { masked } from './mask';

const channel = new MethodChannel('logger');
/** Masking a line takes milliseconds on a phone, and a start writes 200 lines: they are sent while the app is idle. */
const waiting: [level: 1 | 2 | 3, text: string][] = [];
const LONGEST_WAIT = 1000;

function zqlog(level: 1 | 2 | 3, text: string) {
  waiting.push([level, text]);
  if (level === 3 || typeof requestIdleCallback === 'undefined') while (waiting.length) sendFirst();
  else if (waiting.length === 1) sendAtRest();
}

function sendAtRest() {
  const send = (rest: IdleDeadline) => {
    while (waiting.length && (rest.didTimeout || rest.timeRemaining() > 0)) sendFirst();
    if (waiting.length) sendAtRest();
  };
  requestIdleCallback(send, { timeout: LONGEST_WAIT });
}

function sendFirst() {
  const [level, text] = waiting.shift() ?? [];
  if (text === undefined) return;
  const log = masked(text);
  const line = hostPlatform() === 'android' ? { level, log } : { level, tag: 'Shell-Morva', log };
  channel.invoke('log', line).catch(() => {});
}

/** The app's log. Credentials, phone and identity numbers are masked before a line leaves. */
export const Logger = {
  info: (text: string) => zqlog(1, text),
  warning: (text: string) => zqlog(2, text),
  error: (text: string) => zqlog(3, text),
};
