import { imClient } from '#/platform/im/im_client';
import { UserBlackListCacheManager } from './user_black_list_cache_manager';

interface BlackState {
  isBlack: boolean;
  /** The app's own server doesn't know of it: it may be the message service alone that keeps him out. */
  onlyBlackedInRC: boolean;
}

/** Nothing where the server doesn't tell, and the message service doesn't keep him out. */
export async function blackStateOf(uid: number): Promise<BlackState | undefined> {
  const isBlack = await UserBlackListCacheManager.instance.queryUserBlack(uid);
  if (isBlack) return { isBlack, onlyBlackedInRC: false };
  const isBlackInRC = (await imClient.getBlackListStatus(String(uid))) === 0;
  if (isBlack === undefined && !isBlackInRC) return;
  return { isBlack: isBlackInRC, onlyBlackedInRC: isBlack === false };
}
