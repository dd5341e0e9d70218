import { useReducer, useRef } from 'react';
import type { UserInfo } from '#/model/user';

/**
 * A list of users who come and go, in which no row moves under a tap: new users stand at the end, those who leave keep
 * their place. Begins anew with `renew`, or with another `choice` of people.
 */
export function useStillPeople(users: readonly UserInfo[], choice?: unknown) {
  const list = useRef({ choice, places: new Map<number, UserInfo>() });
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  if (list.current.choice !== choice) list.current = { choice, places: new Map() };
  const { places } = list.current;
  for (const user of users) places.set(user.id, user); // who has a place keeps it
  const renew = async () => {
    places.clear();
    redraw();
  };
  return { people: [...places.values()], renew };
}
