// In browsers several users can run the app side by side: see own.web.ts.

/** The name of this window's user. */
export const ownName = '';

/** The prefix of all that this window stores. */
export const ownPrefix = '';

/** Waits until the databases belong to this window. */
export const ownStore = async () => {};
