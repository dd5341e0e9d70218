import { settings } from '#/config/settings';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { decodeExtraJson } from '#/model/extra_json';
import { IntimacyInfo } from '#/model/user_details';
import { IntimacyManager } from './intimacy_manager';

/** The user has reached a level with somebody. What comes in a person's name is only a reason to ask the server. */
export async function receiveIntimacyUpgrade({ extra, rcMsg }: PrivateMessageCtrl) {
  if (isProfitHidden()) return;
  const news = decodeExtraJson(extra);
  const [from, other] = [Number(rcMsg.senderUserId), Number(news.target_uid)];
  const manager = IntimacyManager.instance;
  const isHouse = settings.serverAccounts.includes(from);
  if (!isHouse && from !== other) return;
  const info = isHouse
    ? IntimacyInfo.fromJson(news)
    : await manager.queryIntimacyWithUser(other, { forceUpdate: true });
  if (info) manager.handleIntimacyLevelUpgrade(other, info);
}
