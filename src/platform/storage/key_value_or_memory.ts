import type { KeyValues } from './key_value';

/**
 * What a full phone has no room for lasts until the app ends, and is stored as soon as something can be again. The disk's
 * own functions throw where they have changed nothing.
 */
export function orInMemory(disk: KeyValues): KeyValues {
  const waiting = new Map<string, string | undefined>();
  function change(latest: string, text: string | undefined) {
    waiting.delete(latest);
    waiting.set(latest, text);
    for (const [key, text] of [...waiting].reverse()) {
      try {
        if (text === undefined) disk.remove(key);
        else disk.set(key, text);
        waiting.delete(key);
      } catch {
        return;
      }
    }
  }
  return {
    get: (key) => (waiting.has(key) ? waiting.get(key) : disk.get(key)),
    set: change,
    remove: (key) => change(key, undefined),
  };
}
