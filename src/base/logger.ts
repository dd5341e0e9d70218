import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';
import { masked } from './mask';

const channel = new MethodChannel('logger');
/** A start writes two hundred lines, and a phone needs milliseconds to mask one: they leave while the app rests. */
const waiting: [level: 1 | 2 | 3, text: string][] = [];
const LONGEST_WAIT = 1000;

function zqlog(level: 1 | 2 | 3, text: string) {
  waiting.push([level, text]);
  if (level === 3) while (waiting.length) sendFirst();
  else if (waiting.length === 1) whenAtRest(sendSome);
}

function sendSome(rest?: IdleDeadline) {
  do sendFirst();
  while (waiting.length && (!rest || rest.didTimeout || rest.timeRemaining() > 0));
  if (waiting.length) whenAtRest(sendSome);
}

function sendFirst() {
  const [level, text] = waiting.shift() ?? [];
  if (text === undefined) return;
  const log = masked(text);
  const line = hostPlatform() === 'android' ? { level, log } : { level, tag: 'Shell-Morva', log };
  channel.invoke('log', line).catch(() => {}); // there is nowhere to tell it
}

function whenAtRest(work: (rest?: IdleDeadline) => void) {
  if (typeof requestIdleCallback === 'undefined') setTimeout(work, 0);
  else requestIdleCallback(work, { timeout: LONGEST_WAIT });
}

/** The app's log. Credentials, phone and identity numbers are masked before a line leaves. */
export const Logger = {
  info: (text: string) => zqlog(1, text),
  warning: (text: string) => zqlog(2, text),
  error: (text: string) => zqlog(3, text),
};
