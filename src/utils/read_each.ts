import { Logger } from '#/base/logger';
import type { ClassOf } from '#/base/record';

/** Reads a list from outside. An item that cannot be read is logged and costs only itself; what is no list is empty. */
export function readEach<T>(list: unknown, type: ClassOf<T>): T[] {
  return (Array.isArray(list) ? list : []).flatMap((json) => {
    try {
      return [type.fromJson(json) as T];
    } catch (error) {
      Logger.warning(`an item of a list was left out: ${error}`);
      return [];
    }
  });
}
