/** Does something later, unless the server has ended by then. */
export const after = (ms: number, work: () => void) => void setTimeout(work, ms).unref();

/** How long the staff takes to look at what somebody published. */
export const REVIEW = 20_000;
