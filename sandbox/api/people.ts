import { refuse } from '../refusal';
import { baseRecord, userRecords } from '../world/records';
import type { Person, World } from '../world/world';
import type { Ask } from './answers';

/** The records of these users, as the one who asks sees them. */
export const usersOf = ({ user, world }: Ask, ids: Iterable<number>, more?: (uid: number) => object) =>
  userRecords(world, ids, user, more);

/** The compact records, in which the id is "uid". */
export const basesOf = (world: World, ids: Iterable<number>, more: (person: Person) => object = () => ({})) =>
  [...ids]
    .flatMap((uid) => world.people.get(uid) ?? [])
    .map((person) => ({ ...baseRecord(world, person), ...more(person) }));

export function personOf(world: World, uid: number): Person {
  const person = world.people.get(uid);
  if (!person) throw refuse(1002, '用户不存在');
  return person;
}
