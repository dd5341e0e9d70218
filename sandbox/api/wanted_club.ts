import { refuse } from '../refusal';
import { type Club, clubRecord, type Role } from '../world/clubs';
import { type Ask, page } from './answers';

/** The club that a request names. */
export function clubOf({ params, world }: Ask, key = 'gid'): Club {
  const club = world.clubs.find(({ gid }) => gid === params.int(key));
  if (!club) throw refuse(1400, '相亲吧不存在');
  return club;
}

/** The same for those who may change something there: administrators, or the owner alone. */
export function managedClubOf(ask: Ask, key = 'gid', least: Role = 1): Club {
  const club = clubOf(ask, key);
  if ((club.members.get(ask.me.id) ?? 0) < least) throw refuse(1402, '没有权限');
  return club;
}

export function clubsOf({ params, user, world }: Ask, wanted: (club: Club) => boolean) {
  const found = world.clubs.filter(wanted);
  const { items, hasMore } = page(found, params.int('start'), params.int('size', 20));
  return { list: items.map((club) => clubRecord(world, club, user)), has_more: hasMore, timestamp: Date.now() };
}
