import { isProfitHidden } from '#/control/config/user_config_manager';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { decodeExtraJson } from '#/model/extra_json';
import { IntimacyInfo } from '#/model/user_details';
import { IntimacyManager } from './intimacy_manager';

/** The user has reached a level with whoever the message is from, and with nobody else. */
export function receiveIntimacyUpgrade({ extra, rcMsg }: PrivateMessageCtrl) {
  if (isProfitHidden()) return;
  const news = decodeExtraJson(extra);
  const other = Number(rcMsg.senderUserId);
  if (news.target_uid === other)
    IntimacyManager.instance.handleIntimacyLevelUpgrade(other, IntimacyInfo.fromJson(news));
}
