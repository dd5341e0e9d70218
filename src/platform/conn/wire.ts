/** What app and server of the long connection say to each other: JSON objects over one WebSocket. */
export type ConnQuestion =
  { login: { user: number; session: string } } | { logout: true } | { listen: string } | { leave: string };

export type ConnFrame = { login: boolean } | { scene: string; content: string };

/** The scene of broadcasts to every running app. */
export const GLOBAL = 'global';
