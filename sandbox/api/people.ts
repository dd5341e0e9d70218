import { refuse } from '../refusal';
import { userRecord } from '../world/records';
import type { Person, World } from '../world/world';
import type { Ask } from './answers';

/** Their records, with whatever else is known of each. */
export function usersOf({ guest, world }: Ask, ids: Iterable<number>, more: (uid: number) => object = () => ({})) {
  return [...ids].flatMap((uid) => {
    const person = world.people.get(uid);
    return person ? [{ ...userRecord(world, person, guest), ...more(uid) }] : [];
  });
}

export function personOf(world: World, uid: number): Person {
  const person = world.people.get(uid);
  if (!person) throw refuse(1002, '用户不存在');
  return person;
}
