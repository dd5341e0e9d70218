import { Logger } from '#/base/logger';
import { imClient } from '#/platform/im/im_client';
import { getLoadCornerDataStatus, setLoadCornerDataStatus } from '#/utils/prefs/social';

const PAGE = 20;
const ENOUGH = 50;

/** Fetches what was said in a club before the user first opened its chat. True if there is something. */
export async function fetchEarlier(gid: string): Promise<boolean> {
  if (getLoadCornerDataStatus(gid)) return false;
  let count = 0;
  try {
    for (let before = 0; count < ENOUGH; ) {
      const { code, messages } = await imClient.getRemoteHistory(3, gid, before, PAGE);
      if (!messages) throw new Error(`code ${code}`);
      count += messages.length;
      before = messages.at(-1)?.sentTime ?? 0;
      if (messages.length < PAGE) break;
    }
    setLoadCornerDataStatus(gid, true);
  } catch (error) {
    Logger.error(`earlier messages of club ${gid} can't be had: ${error}`);
  }
  return count > 0;
}
