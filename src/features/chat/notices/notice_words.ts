import { reachedWords } from '#/control/message/digests';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { DeltaData } from '#/model/rich_text';
import type { ImMessageIntimacyUpgrade, ImMessageUnifyTips } from '../messages';

const me = () => Dadavav.instance.currentLogonUser;

/** Notices about making friends are for those who have a role, for all but matchmakers, or for everybody. */
export function isForRole(msgType: number): boolean {
  const role = me()?.role;
  if (role === undefined || msgType <= 0) return false;
  if (msgType <= 100) return role !== 0;
  return msgType > 200 || role !== 1;
}

/** What the user reads when the two have grown closer; nothing where there is nothing to say. */
export function upgradeWords({
  level,
  isCurrentDrawReward,
}: Pick<ImMessageIntimacyUpgrade, 'level' | 'isCurrentDrawReward'>) {
  if (level === 0 && me()?.gender === Gender.female)
    return '他对你很有眼缘，赶快聊聊吧，12小时之内回复，就可以收到一个红包。';
  return reachedWords(level, isCurrentDrawReward);
}

/** A tip can tell its sender something else, or only one of the two anything. */
export const tipFor = ({ sender, sendData, receivedData }: ImMessageUnifyTips): readonly DeltaData[] =>
  !isMe(sender.id) && receivedData.length ? receivedData : sendData;

export const saysNothing = (tip: ImMessageUnifyTips) =>
  tipFor(tip).every(({ insert, attributes }) => !insert?.trim() && !attributes?.source);
