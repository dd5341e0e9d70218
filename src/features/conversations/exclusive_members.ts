import { PrivateVipManager } from '#/features/private_vip/private_vip_manager';
import { Dadavav } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import type { ImConversationItemController } from './conversation_item';
import { ConversationSource } from './conversation_source';
import type { ImConversationPrivate } from './models';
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

  /** Memberships may have begun or ended since the list was loaded. */
  override async onPeople(rows: readonly ImConversationItemController<ImConversationPrivate>[]) {
    const me = Dadavav.instance.currentLogonUser?.id;
    if (!me || !manager.permission) return;
    const learn = async (uid: number) => {
      const relation = await manager.getVipAccountRelationship(me, uid, 0);
      if (relation && !this.closed) (relation.exist ? manager.addUidToList : manager.removeUidFromList)(uid);
    };
    await Promise.all(rows.map(({ item }) => learn(item.targetUser.id)));
  }
}
