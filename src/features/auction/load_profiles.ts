import { UserCacheManager } from '#/control/user/user_cache_manager';
import type { UserInfo } from '#/model/user';
import { dumpUser } from '#/utils/dump_user';

/** Completes users of whom a message or record of the auction tells only a part. */
export const loadProfiles = (users: readonly (UserInfo | undefined)[]) =>
  Promise.all(users.map(async (user) => dumpUser(await UserCacheManager.instance.loadUserInfo(user?.id), user)));
