import { whileHere } from '#/base/navigation';
import { Act } from '#/control/act';
import { IntimacyManager } from '#/features/intimacy/intimacy_manager';
import type { UserInfo } from '#/model/user';
import type { ChatController } from '../chat_controller';
import { ChatRelation } from './chat_relation';
import { type Entry, WechatUtil } from './wechat_util';

/** Offers to exchange WeChat numbers. */
export const exchanging = new Act(
  async (target: UserInfo, chat: ChatController, enter: Entry) => {
    const relation = chat.part(ChatRelation);
    const asking = IntimacyManager.instance.queryIntimacyWithUser(target.id);
    const told = await whileHere(Promise.all([asking, relation?.known]));
    if (!told || chat.closed) return;
    const [intimacy] = told;
    const isCloseFriend = relation?.isCloseFriend;
    await WechatUtil.handleGetWechatBtnTap({ intimacy, target, isCloseFriend, enter });
  },
  { to: ({ id }) => id },
);
