import { type ClassOf, everyOf, type Json } from '#/base/record';

/** Reads a list as `everyOf` does. What is no list is empty. */
export const readEach = <T extends { toJson(): Json }>(list: unknown, type: ClassOf<T>): T[] =>
  everyOf(() => type).read(Array.isArray(list) ? list : []);
