import type { KeyValues } from './key_value';

/**
 * What a full phone has no room for lasts until the app ends, and is stored as soon as something can be again. The disk's
 * own functions throw where they have changed nothing.
 */
export function orInMemory(disk: KeyValues): KeyValues {
  const waiting = new Map<string, string | undefined>();
  function change(key: string, text: string | undefined) {
    waiting.delete(key); // the latest stands last, and is stored first
    waiting.set(key, text);
    for (const [next, content] of [...waiting].reverse()) {
      try {
        if (content === undefined) disk.remove(next);
        else disk.set(next, content);
        waiting.delete(next);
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
