import { Logger } from '#/base/logger';
import { imClient } from '#/platform/im/im_client';
import { getLoadCornerDataStatus, setLoadCornerDataStatus } from '#/utils/prefs/social';

const PAGE = 20;
/** So many words of its members are enough. Their apps may have filled the club: then it is left at `MOST` messages. */
const [ENOUGH, MOST] = [50, 500];

/** Whoever opens a club for the first time finds there what was said before he came. True where there is something new. */
export async function fetchEarlier(gid: string): Promise<boolean> {
  if (getLoadCornerDataStatus(gid)) return false;
  let count = 0;
  try {
    for (let before = 0, said = 0; said < ENOUGH && count < MOST; ) {
      const { code, messages } = await imClient.getRemoteHistory(3, gid, before, PAGE);
      if (!messages) throw new Error(`code ${code}`);
      count += messages.length;
      said += messages.filter(({ objectName }) => !objectName.startsWith('QV:GroupCtrlMsg')).length;
      before = messages.at(-1)?.sentTime ?? 0;
      if (messages.length < PAGE) break;
    }
    setLoadCornerDataStatus(gid, true);
  } catch (error) {
    Logger.error(`earlier messages of club ${gid} can't be had: ${error}`);
  }
  return count > 0;
}
