/** Does something later, unless the server has ended by then. */
export const after = (ms: number, work: () => void) => void setTimeout(work, ms).unref();

/** Time of a review by the staff. */
export const REVIEW = 20_000;
