import { text } from '#/base/record';

/** A text that a page may have left out. Throws for anything else. */
export const textOf = (value: unknown): string => text('').read(value ?? '');
