import { emiter } from '#/base/events';

declare module '#/base/events' {
  interface AppEvents {
    /** A login is under way, or over. */
    performing_request: boolean;
  }
}

/** The page of the logins shows that one is under way until this is over. */
export async function performed<T>(login: Promise<T>): Promise<T> {
  emiter.emit('performing_request', true);
  try {
    return await login;
  } finally {
    emiter.emit('performing_request', false);
  }
}
