import { levelWords } from '#/control/message/digests';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { DeltaData } from '#/model/rich_text';
import type { ImMessageIntimacyUpgrade, ImMessageUnifyTips } from '../messages';

const me = () => Dadavav.instance.currentLogonUser;

/**
 * Whether a notice of the make-friends activity is meant for the user: types up to 100 aren't for ordinary users, those up
 * to 200 not for matchmakers.
 */
export function isForRole(msgType: number): boolean {
  const role = me()?.role;
  if (role === undefined || msgType <= 0) return false;
  if (msgType <= 100) return role !== 0;
  return msgType > 200 || role !== 1;
}

/** From this level on, women read what each level brings. Below, only where they got the reward for it. */
const TELLS_ALL = 4;

/** The words about a new intimacy level; empty if there are none for this user. */
export function upgradeWords({
  level,
  isCurrentDrawReward,
}: Pick<ImMessageIntimacyUpgrade, 'level' | 'isCurrentDrawReward'>) {
  const isWoman = me()?.gender === Gender.female;
  if (level === 0 && isWoman) return '他对你很有眼缘，赶快聊聊吧，12小时之内回复，就可以收到一个红包。';
  const [title = '', more = ''] = levelWords(level);
  return !isWoman || isCurrentDrawReward || level >= TELLS_ALL ? title + more : title;
}

/** What a tip says to this user. */
export const tipFor = ({ sender, sendData, receivedData }: ImMessageUnifyTips): readonly DeltaData[] =>
  !isMe(sender.id) && receivedData.length ? receivedData : sendData;

/** Whether a tip has no words for this user. */
export const saysNothing = (tip: ImMessageUnifyTips) =>
  tipFor(tip).every(({ insert, attributes }) => !insert?.trim() && !attributes?.source);
