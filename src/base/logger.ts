import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';
import { masked } from './mask';

const channel = new MethodChannel('logger');

function zqlog(level: 1 | 2 | 3, text: string) {
  const log = masked(text);
  const line = hostPlatform() === 'android' ? { level, log } : { level, tag: 'Shell-Morva', log };
  channel.invoke('log', line).catch(() => {}); // there is nowhere to tell it
}

/** The app's log. Credentials, phone and identity numbers are masked before a line leaves. */
export const Logger = {
  info: (text: string) => zqlog(1, text),
  warning: (text: string) => zqlog(2, text),
  error: (text: string) => zqlog(3, text),
};
