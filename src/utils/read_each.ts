import { Logger } from '#/base/logger';
import type { ClassOf } from '#/base/record';

/**
 * Reads a list from outside. An item that can't be read is logged and costs only itself, one without the id that its
 * record needs is left out, and what is no list is empty.
 */
export function readEach<T>(list: unknown, type: ClassOf<T>): T[] {
  return (Array.isArray(list) ? list : []).flatMap((json) => {
    try {
      return (type.fromJson(json) as T | undefined) ?? [];
    } catch (error) {
      Logger.warning(`an item of a list was left out: ${error}`);
      return [];
    }
  });
}
