/** The stand-in server serves the page itself. */
export const serverOrigin = globalThis.location?.origin ?? 'http://localhost:8080';
