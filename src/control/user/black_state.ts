import { imClient } from '#/platform/im/im_client';
import { UserBlackListCacheManager } from './user_black_list_cache_manager';

interface BlackState {
  isBlack: boolean;
  /** The app's own server doesn't know of it: it may be the message service alone that keeps him out. */
  onlyBlackedInRC: boolean;
}

export async function blackStateOf(uid: number): Promise<BlackState> {
  const isBlack = await UserBlackListCacheManager.instance.queryUserBlack(uid);
  if (isBlack) return { isBlack, onlyBlackedInRC: false };
  const isBlackInRC = (await imClient.getBlackListStatus(String(uid))) === 0;
  return { isBlack: isBlackInRC, onlyBlackedInRC: isBlack === false };
}
