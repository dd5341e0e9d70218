import { isProfitHidden } from '#/control/config/user_config_manager';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { decodeExtraJson } from '#/model/extra_json';
import { IntimacyInfo } from '#/model/user_details';
import { IntimacyManager } from './intimacy_manager';

/** The server tells that the user has reached a level with another. */
export function receiveIntimacyUpgrade({ extra }: PrivateMessageCtrl) {
  const news = decodeExtraJson(extra);
  const uid = Number(news.target_uid);
  if (uid > 0 && !isProfitHidden())
    IntimacyManager.instance.handleIntimacyLevelUpgrade(uid, IntimacyInfo.fromJson(news));
}
