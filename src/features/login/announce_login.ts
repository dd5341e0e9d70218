import { emiter } from '#/base/events';

declare module '#/base/events' {
  interface AppEvents {
    /** A login is under way, or over. */
    performing_request: boolean;
  }
}

/** The landing page shows a login under way until `login` is over. */
export async function announceLogin<T>(login: Promise<T>): Promise<T> {
  emiter.emit('performing_request', true);
  try {
    return await login;
  } finally {
    emiter.emit('performing_request', false);
  }
}
