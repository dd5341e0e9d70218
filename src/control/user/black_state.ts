import { imClient } from '#/platform/im/im_client';
import { UserBlackListCacheManager } from './user_black_list_cache_manager';

interface BlackState {
  isBlack: boolean;
  /** The app's own server doesn't know of it: it may be the message service alone that keeps him out. */
  onlyBlackedInRC: boolean;
}

export async function blackStateOf(uid: number): Promise<BlackState> {
  if (await UserBlackListCacheManager.instance.queryUserBlack(uid)) return { isBlack: true, onlyBlackedInRC: false };
  return { isBlack: (await imClient.getBlackListStatus(String(uid))) === 0, onlyBlackedInRC: true };
}
