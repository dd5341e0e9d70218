import type { PageName } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { keyOf } from '#/features/chat/shown_conversations';
import { Dadavav } from '#/model/dadavav';
import type { Group } from '#/model/group';
import { LikedMeUser } from '#/model/listed_users';
import type { VisitorNumModel } from '#/model/relation';
import type { UserInfo } from '#/model/user';
import type { ImConversation } from '#/platform/im/types';

/** The content of a row in the list of conversations. */
abstract class ImConversationBaseModel {
  abstract readonly kind: string;
  /** There is one row for each key. */
  abstract readonly key: string;
  abstract readonly title: string;
  /** Rows with a higher priority stand above all others. */
  get priority(): number {
    return 1;
  }
  /** Time of the latest event in milliseconds; 0 for none. */
  abstract readonly messageSendTime: number;
  abstract readonly unreadMessageCount: number;
  /** Sets the unread count to 0. */
  abstract markSeen(): void;
  /** Muted: no notifications, and its unread messages count in no badge. */
  isNotificationBlocked = false;
  readonly showMessageSendTime: boolean = true;
  /** The row is hidden until the conversations of the same time are loaded. */
  readonly hasPlaceInTime: boolean = true;
}

/** A conversation that the message service stores. */
abstract class ImConversationWithWords extends ImConversationBaseModel {
  /** Undefined before the first message. */
  abstract conversation?: ImConversation;

  get messageSendTime() {
    return this.conversation?.sentTime ?? 0;
  }
  get unreadMessageCount() {
    return this.conversation?.unreadMessageCount ?? 0;
  }
  markSeen() {
    if (this.conversation) this.conversation.unreadMessageCount = 0;
  }
}

interface PrivateOptions {
  isNotificationBlocked?: boolean;
  /** The row's time before the first message, in milliseconds. */
  since?: number;
}

/** Priority of the conversation with the user's recommender. */
const MASTER = 15;

/** A conversation with one other user. */
export class ImConversationPrivate extends ImConversationWithWords {
  readonly kind = 'private';
  /** How far away the other user is, as the server writes it. */
  distance?: string;
  readonly #since: number;

  constructor(
    public targetUser: UserInfo | LikedMeUser,
    public conversation?: ImConversation,
    options: PrivateOptions = {},
  ) {
    super();
    this.isNotificationBlocked = options.isNotificationBlocked ?? false;
    this.#since = options.since ?? 0;
  }

  /** Takes over what only the previous content of the row knows. */
  remember({ distance, targetUser: { alinestatus, liveinfo } }: ImConversationPrivate) {
    this.distance ??= distance;
    if (this.targetUser.alinestatus === -1) this.targetUser.alinestatus = alinestatus;
    this.targetUser.liveinfo ??= liveinfo;
  }

  get key() {
    return keyOf(1, this.targetUser.id);
  }
  get title() {
    return this.targetUser.nick ?? '';
  }
  override get priority() {
    return Dadavav.instance.currentLogonUser?.recommendUid === this.targetUser.id ? MASTER : 1;
  }
  override get messageSendTime() {
    const { conversation, targetUser: user } = this;
    return conversation?.sentTime ?? (user instanceof LikedMeUser ? user.likeTime * 1000 : this.#since);
  }
}

/** The chat of a club. */
export class ImConversationCorner extends ImConversationWithWords {
  readonly kind = 'corner';

  constructor(
    public group: Group,
    public conversation?: ImConversation,
    isNotificationBlocked = false,
    /** The sender of the latest message. */
    readonly speaker?: UserInfo,
  ) {
    super();
    this.isNotificationBlocked = isNotificationBlocked;
  }

  get key() {
    return keyOf(3, this.group.gid ?? 0);
  }
  get title() {
    return this.group.title;
  }
}

/** Messages of the official account. */
export class ImConversationSystem extends ImConversationWithWords {
  readonly kind = 'system';
  readonly key = 'system_conversation';
  readonly title = '系统消息';

  constructor(public conversation?: ImConversation) {
    super();
  }
}

/** A row that the app makes from numbers of the server. */
abstract class ImConversationCount extends ImConversationBaseModel {
  constructor(
    public unreadMessageCount: number,
    readonly messageSendTime: number,
  ) {
    super();
  }

  markSeen() {
    this.unreadMessageCount = 0;
  }
}

export class ImConversationCallHistory extends ImConversationCount {
  readonly kind = 'callHistory';
  readonly key = 'call_history_conversation';
  readonly title = '通话记录';
  override readonly hasPlaceInTime = false;

  constructor(
    count: number,
    time: number,
    /** Of the latest call. */
    readonly callStatus: number,
    readonly callStatusText: string,
    readonly peerNick: string,
  ) {
    super(count, time);
  }
}

export class ImConversationFollow extends ImConversationCount {
  readonly kind = 'follow';
  readonly key = 'follow_conversation';
  readonly title = '关注我的人';

  constructor(
    count: number,
    time: number,
    /** The latest first. */
    readonly followMeUserList: readonly UserInfo[],
  ) {
    super(count, time);
  }
}

export class ImConversationLikedMe extends ImConversationCount {
  readonly kind = 'likedMe';
  readonly key = 'liked_me_conversation';
  readonly title = '收到的招呼';

  constructor(
    count: number,
    time: number,
    readonly likedTotal: number,
  ) {
    super(count, time);
  }
}

export class ImConversationVisitor extends ImConversationCount {
  readonly kind = 'visitor';
  readonly key = 'visitor_conversation';
  readonly title = '最近访客';

  constructor(
    count: number,
    time: number,
    readonly visitNumModel: VisitorNumModel,
  ) {
    super(count, time);
  }
}

/** Likes of the user's marriage card. */
export class ImConversationBlind extends ImConversationCount {
  readonly kind = 'blind';
  readonly key = 'blind_like_me_conversation';
  readonly title = '征婚角';
  override readonly showMessageSendTime = false;
  override readonly hasPlaceInTime = false;
  readonly #priority = DorvZTConfigManager.instance.blindImEntry;

  constructor(
    count: number,
    time: number,
    readonly entryDesc = '每天中午12点，为你推荐合适的Ta',
  ) {
    super(count, time);
  }

  override get priority() {
    return this.#priority;
  }
}

export class ImConversationRecommendUser extends ImConversationCount {
  readonly kind = 'recommendUser';
  readonly key = 'recommend_user';
  readonly title = '为你推荐';
  override readonly showMessageSendTime = false;
  override readonly hasPlaceInTime = false;

  constructor(readonly recommendUsers: readonly UserInfo[]) {
    super(0, 0);
  }
}

/** All kinds of rows. `looks.ts` tells how each is drawn. */
export type ConversationModel =
  | ImConversationPrivate
  | ImConversationCorner
  | ImConversationSystem
  | ImConversationCallHistory
  | ImConversationFollow
  | ImConversationLikedMe
  | ImConversationVisitor
  | ImConversationRecommendUser
  | ImConversationBlind;

export type ConversationKind = ConversationModel['kind'];
export type ModelOf<K extends ConversationKind> = Extract<ConversationModel, { kind: K }>;

/** The pages that rows open, where it isn't a private chat. */
const pages = {
  corner: '/corner_screen',
  callHistory: '/personal/call_history',
  follow: '/social_follow_me',
  likedMe: '/social_like_me',
  visitor: '/social_new_visitor',
  blind: '/blind_date_index_b',
  recommendUser: '/social_recommend_user',
} as const satisfies Partial<Record<ConversationKind, PageName>>;

export type PagedKind = keyof typeof pages;
export const pageOf = <K extends PagedKind>(kind: K) => pages[kind];
