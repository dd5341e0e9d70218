// A phone has one user: nothing to keep apart. The browser's side is own.web.ts.

/** Precedes the names of everything that this window stores. */
export const ownPrefix = '';

/** Waits until the databases belong to this window. */
export const ownStore = async () => {};
