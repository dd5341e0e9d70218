import { PrivateVipManager } from '#/features/private_vip/private_vip_manager';
import { imClient } from '#/platform/im/im_client';
import { ConversationSource } from './conversation_source';
import { compositeImConversation } from './private_conversation';

const manager = PrivateVipManager.instance;

/** A matchmaker's conversations with her exclusive members are in the list however old they are. */
export class ExclusiveMembers extends ConversationSource {
  override async onLoad() {
    const isTold = await manager.loadMatchmakerVipUidList();
    const talks = manager.vipUidList.map(async (uid) => {
      const conversation = await imClient.getConversation(1, String(uid));
      return conversation && (await compositeImConversation(conversation));
    });
    this.list.put(...(await Promise.all(talks)).filter((talk) => !!talk));
    return isTold;
  }
}
