import type { UserInfo } from '#/model/user';

declare module '#/base/events' {
  interface AppEvents {
    'current_user_info.update': UserInfo;
  }
}

/** State of the app that is no page's own: who is logged in, what it runs on, the server's time. */
export class Dadavav {
  static readonly instance = new Dadavav();

  currentLogonUser: UserInfo | undefined;

  /** Milliseconds by which the server's clock is ahead of this one. */
  #ahead = 0;

  setServerTimestamp(seconds: number) {
    this.#ahead = seconds * 1000 - Date.now();
  }

  getServerTimestampInMilliseconds() {
    return Date.now() + this.#ahead;
  }

  getServerTimestampInSeconds() {
    return Math.trunc(this.getServerTimestampInMilliseconds() / 1000);
  }
}
