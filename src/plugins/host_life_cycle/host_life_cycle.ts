import { Logger } from '#/base/logger';
import { EventChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

type Listener = (event: string) => void;

const listeners: Listener[] = [];
let isListening = false;

/** Android's events "attached" and "detached": the app's window has been created or destroyed. */
export const HostLifeCycle = {
  add(listener: Listener) {
    if (hostPlatform() !== 'android') return;
    listeners.push(listener);
    if (!isListening) new EventChannel('host_lifecycle/event').listen((event) => tell(String(event)));
    isListening = true;
  },

  remove(listener: Listener) {
    const at = listeners.indexOf(listener);
    if (at >= 0) listeners.splice(at, 1);
  },
};

function tell(event: string) {
  Logger.info(`lifecycle event = ${event}`);
  for (const listener of [...listeners]) listener(event);
}
