import { refuse } from '../refusal';
import { type Club, giveFlowers } from './clubs';
import { PrivateCtrl, tellUser } from './private_messages';
import type { World } from './world';

type Chest = 'ready' | 'empty';

/** Of each club, by the member who has earned it. */
const chests = new WeakMap<Club, Map<number, Chest>>();

/** A member's first message in a club fills the chest. */
export function onClubMessage(world: World, gid: number, uid: number) {
  const club = world.clubs.find((one) => one.gid === gid);
  if (club && !chests.get(club)?.has(uid)) fillChest(world, club, uid);
}

export function fillChest(world: World, club: Club, uid: number) {
  chests.set(club, new Map(chests.get(club)).set(uid, 'ready'));
  tellUser(world, uid, PrivateCtrl.ClubTaskDone, {});
}

export function openChest(world: World, club: Club, uid: number) {
  if (chests.get(club)?.get(uid) !== 'ready') throw refuse(1410, '先完成任务，再来领取吧');
  chests.get(club)?.set(uid, 'empty');
  giveFlowers(world, uid);
}
