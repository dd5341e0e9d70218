import { type LogType, maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';

/**
 * What the statistics are told, an event a line:
 *
 *   export const trackBeautyPreserve = action('beauty_preserve');
 *   export const trackGiftSend = action('gift_send', (receiver: number) => ({ receiver }));
 *   export const trackExclusiveHnClick = click('exclusive_hn_click', keys('position', 'to_uid'));
 *
 *   trackGiftSend(2);
 *   trackExclusiveHnClick({ position: 'news', to_uid: id });
 *
 * A `click` is a tap, a `visit` something that was shown, an `action` something that happened. Ids, kinds and keys are
 * those that the statistics already count, also where a kind doesn't fit or a word is misspelt. An event whose info is
 * undefined isn't sent. Sending never fails, and nothing waits for it.
 */
export const click = kind('click');
export const visit = kind('visit');
export const action = kind('action');

/** For the few events that Android's collector sends at once, without waiting for more. */
export const REAL_TIME = { realTime: true };

type Event<A extends unknown[]> = (...about: A) => void;

function kind(type: LogType) {
  return <A extends unknown[] = []>(
    id: string,
    info: (...about: A) => Json | undefined = () => ({}),
    options?: typeof REAL_TIME,
  ): Event<A> =>
    (...about) => {
      try {
        const told = info(...about);
        if (told) maidianApi.upload(id, type, told, options);
      } catch (error) {
        Logger.info(`maidian upload fail with eid:${id}, error msg: ${error}`);
      }
    };
}

type Value = string | number | boolean | readonly number[] | null | undefined;

/** The info of an event that is told with the statistics' own keys. */
export const keys =
  <K extends string>(...all: K[]) =>
  (values: Readonly<Record<K, Value>>): Json =>
    Object.fromEntries(all.map((key) => [key, values[key]]));

/** The first argument chooses one of several events, or `other`, and none where there is neither. */
export const byKind =
  <A extends unknown[]>(events: Record<string | number, Event<A>>, other?: Event<A>) =>
  (which: string | number, ...about: A) =>
    (events[which] ?? other)?.(...about);

/** Sends an event only if its value differs from the last one since the app started. */
export function onChange<A extends unknown[]>(of: (...about: A) => unknown, event: Event<A>): Event<A> {
  let last: unknown;
  return (...about) => {
    const value = of(...about);
    if (value === last) return;
    last = value;
    event(...about);
  };
}

/** The logged-in user, for the info of an event. Throws if there is none: the event isn't sent then. */
export function me(): UserInfo {
  const user = Dadavav.instance.currentLogonUser;
  if (!user) throw new Error('nobody is logged in');
  return user;
}
