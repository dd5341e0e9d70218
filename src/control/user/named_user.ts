import { isMap } from '#/base/record';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { sparing } from '#/utils/sparing';
import { UserCacheManager } from './user_cache_manager';

/** Messages tell of users by their ids or their records. */
export const idIn = (user: unknown) => (isMap(user) ? user.id : user);

/**
 * Finds whom people's messages name. Of his record only the id counts, as nobody's name is another's to tell. `most`: of so
 * many at once the server is asked, whatever they name.
 *
 *   const userOf = namedUsers('im_room_ctrl');
 *   const guest = await userOf(extra.target_user);
 */
export function namedUsers(usual: string, most?: number) {
  const ask = sparing(most);
  return async (user: unknown, source = usual): Promise<UserInfo | undefined> => {
    const users = UserCacheManager.instance;
    const id = Number(idIn(user)) || undefined;
    const load = () => users.loadUserInfo(id, { source });
    const known = await users.findUserInCache(id);
    return known && (isMe(known.id) || users.isTold(known.id)) ? load() : ((await ask(load)) ?? known);
  };
}
