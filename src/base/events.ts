/**
 * The app's one event bus. A feature adds its events where it emits them:
 *
 *   declare module '#/base/events' {
 *     interface AppEvents { my_balance_changed: Balance }
 *   }
 */
// biome-ignore lint/suspicious/noEmptyInterface: features merge their events into it
export interface AppEvents {}

type Listener<K extends keyof AppEvents> = (arg: AppEvents[K]) => void;

const listeners = new Map<keyof AppEvents, ((arg: never) => void)[]>();

export const emiter = {
  on<K extends keyof AppEvents>(name: K, listener: Listener<K>) {
    const list = listeners.get(name);
    if (list) list.push(listener);
    else listeners.set(name, [listener]);
  },

  /** Takes off the earliest registration of the listener; without one, every listener of the name. */
  off<K extends keyof AppEvents>(name: K, listener?: Listener<K>) {
    if (!listener) {
      listeners.delete(name);
      return;
    }
    const list = listeners.get(name);
    const at = list?.indexOf(listener) ?? -1;
    if (at >= 0) list?.splice(at, 1);
  },

  /** Calls the last registered first. What a listener throws ends the walk and reaches the caller. */
  emit<K extends keyof AppEvents>(name: K, ...arg: AppEvents[K] extends void ? [] : [AppEvents[K]]) {
    const list = listeners.get(name) as Listener<K>[] | undefined;
    if (!list) return;
    for (let i = list.length - 1; i >= 0; i--) list[i]?.(arg[0] as AppEvents[K]);
  },
};
