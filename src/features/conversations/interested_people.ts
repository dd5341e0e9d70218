import { FollowList, friendAction } from '#/api/friend_action';
import { roomAction } from '#/api/room_action';
import type { Json } from '#/base/record';
import { type Page, PagedRows } from '#/control/paged_rows';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import { checkConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import {
  contentOfLatest,
  type ImConversationChangeListener,
  registerImConversationChangeListener,
} from '#/features/chat/open_chats';
import { keyOf } from '#/features/chat/shown_conversations';
import { checkVisible } from '#/features/chat/visibility';
import { LikedMeUser } from '#/model/listed_users';
import { LiveInfoModel } from '#/model/live_info';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import type { ImConversation } from '#/platform/im/types';
import { readEach } from '#/utils/read_each';
import { ImConversationItemController } from './conversation_item';
import { ImConversationPrivate } from './models';
import { compositeImConversation } from './private_conversation';

const PAGE = 30;

type Row = ImConversationItemController<ImConversationPrivate>;

/** A list of users who are interested in the logged-in user, each with the conversation between the two, if there is one. */
abstract class InterestedPeople<P> extends PagedRows<Row, P> implements ImConversationChangeListener {
  override onInit() {
    super.onInit();
    this.atClose(registerImConversationChangeListener(this));
    this.listen('vip_status_changed', () => void this.refresh());
  }

  /** Whether a conversation that isn't in the list is to be added, now that it has changed. */
  protected abstract belongs(conversation: ImConversation): Promise<boolean>;

  protected override idOf({ key }: Row) {
    return key;
  }

  protected override merged(known: Row, { item }: Row) {
    item.remember(known.item);
    known.show(item);
    return known;
  }

  /** Loads which of them are in a live room. */
  protected override async took({ items }: Page<Row, P>) {
    const uids = items.map(({ item }) => item.targetUser.id);
    const states: Json | undefined = await this.whileOpen(roomAction.doGetUsersLiveStates(uids));
    for (const row of this.rows) {
      const { targetUser } = row.item;
      const state = states?.[targetUser.id];
      if (!state) continue;
      targetUser.liveinfo = LiveInfoModel.fromJson(state);
      row.update();
    }
  }

  async onImConversationChanged(conversation: ImConversation) {
    const item = await compositeImConversation(conversation);
    if (!item) return;
    const row = new ImConversationItemController(item);
    if (this.rows.some(({ key }) => key === item.key)) this.alter(item.key, (known) => this.merged(known, row));
    else if (await this.belongs(conversation)) this.prepend(row);
  }

  onImConversationNotificationBlockedStatusChanged(key: string, isBlocked: boolean) {
    this.alter(key, (row) => {
      row.item.isNotificationBlocked = isBlocked;
      row.update();
    });
  }
}

const conversationWith = (uid: number) => imClient.getConversation(1, String(uid));

function rowOf(user: UserInfo, conversation: ImConversation | null): Row {
  if (conversation) contentOfLatest(conversation);
  const isNotificationBlocked = checkConversationNotificationBlocked(keyOf(1, user.id));
  return new ImConversationItemController(
    new ImConversationPrivate(user, conversation ?? undefined, { isNotificationBlocked }),
  );
}

interface Place {
  start: number;
  timestamp: number;
}

/** Users who like or have greeted the logged-in user. After an answer they move to the list of conversations. */
export class LikedMeController extends InterestedPeople<Place> {
  override onInit() {
    super.onInit();
    this.listen('conversation.unhidden', (uid) => this.drop(keyOf(1, uid)));
  }

  protected override async load({ start, timestamp }: Place = { start: 0, timestamp: 0 }) {
    const answer = await friendAction.doGetHideUserList(start, PAGE, timestamp);
    const told = answer.read((all) => all);
    if (!told) return answer;
    const { list, has_more, timestamp: mark } = told;
    const users = readEach(list, LikedMeUser);
    await ImHideCacheManager.instance.getUsersHideStatus(users.map(({ id }) => id));
    const rows = users.map(async (user) => {
      const conversation = await conversationWith(user.id);
      return conversation && (await checkVisible(conversation)) ? [] : [rowOf(user, conversation)];
    });
    const next = has_more === 1 ? { start: start + PAGE, timestamp: Number(mark) || 0 } : undefined;
    return { items: (await Promise.all(rows)).flat(), next };
  }

  protected override async belongs(conversation: ImConversation) {
    await ImHideCacheManager.instance.getUsersHideStatus([Number(conversation.targetId)]);
    return !(await checkVisible(conversation));
  }
}

/** Users who follow the logged-in user. */
export class FollowMeController extends InterestedPeople<number> {
  override onInit() {
    super.onInit();
    this.listen('follow_me_message', () => void this.refresh());
  }

  protected override async load(start = 0) {
    const answer = await friendAction.doGetFriendList(start, PAGE, FollowList.fans);
    const told = answer.read((all) => all);
    if (!told) return answer;
    const { list, hasmore } = told;
    const users = readEach(list, UserInfo).filter(({ id }) => id > 0);
    const items = await Promise.all(users.map(async (user) => rowOf(user, await conversationWith(user.id))));
    return { items, next: hasmore === true ? start + PAGE : undefined };
  }

  protected override async belongs(conversation: ImConversation) {
    return conversation.objectName === 'QV:FollowMsg' && !(await checkVisible(conversation));
  }
}
