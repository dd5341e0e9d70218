import { showBottomPop } from './bottom_pop';

const HOURS = { '1小时': 1, '1天': 24, '7天': 7 * 24 };
const MINUTES = { '1小时': 60, '1天': 24 * 60, '30天': 30 * 24 * 60 };

/** Asks a moderator how long a user is to be kicked out or muted. Undefined if cancelled. */
export const AnchorManageDialog = {
  /** Gives hours. */
  showKickDialog: () => ask('踢出房间', '将会把该用户踢出房间', HOURS),
  /** Gives minutes. */
  showForbidDialog: () => ask('禁言', '将禁止该用户在房间发言', MINUTES),
};

async function ask(title: string, tips: string, terms: Record<string, number>): Promise<number | undefined> {
  const choice = await showBottomPop({ title, tips, items: Object.keys(terms).map((term) => ({ title: term })) });
  return terms[choice ?? ''];
}
