import { showBottomPop } from './bottom_pop';

const HOUR = 60;
const DAY = 24;

/** Asks a moderator how long a user is to be kicked out or muted. Undefined if cancelled. */
export const AnchorManageDialog = {
  /** Gives hours. */
  showKickDialog: () => ask('踢出房间', '将会把该用户踢出房间', { '1小时': 1, '1天': DAY, '7天': 7 * DAY }),
  /** Gives minutes. */
  showForbidDialog: () =>
    ask('禁言', '将禁止该用户在房间发言', { '1小时': HOUR, '1天': DAY * HOUR, '30天': 30 * DAY * HOUR }),
};

async function ask(title: string, tips: string, terms: Record<string, number>): Promise<number | undefined> {
  const choice = await showBottomPop({ title, tips, items: Object.keys(terms).map((title) => ({ title })) });
  return terms[choice ?? ''];
}
