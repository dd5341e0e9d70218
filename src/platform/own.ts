// A phone has one user: nothing to keep apart. The browser's side is own.web.ts.

/** Who uses this window, where several people try the app at once. */
export const ownName = '';

/** Precedes the names of everything that this window stores. */
export const ownPrefix = '';

/** Waits until the databases belong to this window. */
export const ownStore = async () => {};
