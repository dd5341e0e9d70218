import {
  at,
  bool,
  every,
  extend,
  type Fields,
  flat,
  given,
  int,
  type Json,
  jsonText,
  map,
  nested,
  record,
  text,
} from '#/base/record';
import {
  decodeCustomMessageContent,
  QvArticleMessage,
  QvLikeMessage,
  QvVoiceMessage,
} from '#/control/message/contents';
import type { PendingSendVoiceMsgEntity } from '#/db/entities';
import { asText, decodeExtraJson } from '#/model/extra_json';
import { GiftModel } from '#/model/gift';
import type { Group } from '#/model/group';
import type { DynamicInfo } from '#/model/moment';
import { DeltaData, richDigest } from '#/model/rich_text';
import type { RoomInfo } from '#/model/room';
import { TasteQuestionCardModel } from '#/model/taste_question';
import type { UserInfo } from '#/model/user';
import { ImageMessage } from '#/platform/im/contents';
import type { ImContent, ImMessage } from '#/platform/im/types';
import { getTrimText } from '#/utils/common_util';

/** The content of a message. The app's own kinds are decoded at the first call. */
export function contentOf(message: ImMessage | undefined): ImContent | undefined {
  if (message) message.content ??= decodeCustomMessageContent(message.objectName, message.originContentMap);
  return message?.content;
}

/** The JSON text of its extra, for `decodeExtraJson`. */
export const extraOf = (message: ImMessage | undefined): string =>
  asText((contentOf(message) as { extra?: unknown } | undefined)?.extra);

/**
 * A row of a chat. Each kind is a record of its own, told apart by `type`; `fromJson` reads what the extra of a control
 * message tells, and what is `given` comes from elsewhere:
 *
 *   ImMessageMarriageCard.fromJson(extra, { sender, rcMsg })
 */
export class ImMessageBase extends record({
  type: given<string>(),
  sender: given<UserInfo>(),
  /** The message of the service. Lines of the chat's own may have none. */
  rcMsg: given<ImMessage | undefined>(),
  /** Shows the time above it. */
  showDateTime: given(false),
}) {
  /** The conversation to which it belongs. */
  get key() {
    return `${this.rcMsg?.conversationType}_${this.rcMsg?.targetId}`;
  }

  /** A line of the chat's own, or a message that isn't sent yet: `localMessage` gives them ids below 0. */
  get isLocal() {
    return !this.rcMsg || this.rcMsg.messageId <= 0;
  }

  /** In milliseconds; 0 if it wasn't sent. */
  get sentTimestamp() {
    return this.rcMsg?.sentTime ?? 0;
  }

  get extra(): string {
    return '';
  }

  /** The token of the list in which the two have found each other. */
  get mdToken(): string {
    return String(decodeExtraJson(this.extra).md_token ?? '');
  }
}

const row = <T extends string, F extends Fields>(type: T, fields: F) =>
  extend(ImMessageBase, { type: given<T>(type), ...fields });
/** A row with its time above it. */
const card = <T extends string, F extends Fields>(type: T, fields: F) =>
  row(type, { showDateTime: given(true), ...fields });

const gift = jsonText(nested(() => GiftModel));

// What people say.

export class ImMessageText extends row('text', {}) {
  get content(): string {
    const said = contentOf(this.rcMsg) as { content?: unknown } | undefined;
    return getTrimText(typeof said?.content === 'string' ? said.content : '');
  }

  /** The plain text, also of rich text. */
  get words(): string {
    return decodeExtraJson(this.extra).rich === 1 ? richDigest(this.content) : this.content;
  }

  get hasRedPacketFlag(): boolean {
    const content = contentOf(this.rcMsg);
    return content instanceof QvLikeMessage && content.hasRedPacketFlag;
  }

  override get extra(): string {
    return extraOf(this.rcMsg);
  }
}

export class ImMessageImage extends row('image', {}) {
  get imageUri(): string {
    const content = contentOf(this.rcMsg);
    return (content instanceof ImageMessage && content.imageUri) || '';
  }

  override get extra(): string {
    return extraOf(this.rcMsg);
  }
}

const LONGEST_VOICE = 10 * 60_000;

export class ImMessageVoice extends row('voice', {}) {
  get #said() {
    const content = contentOf(this.rcMsg);
    return content instanceof QvVoiceMessage ? content : undefined;
  }

  get remoteUrl(): string {
    return this.#said?.remoteUrl ?? '';
  }

  /** In milliseconds, limited because the sender's app has set it. */
  get duration(): number {
    return Math.min(Math.max(this.#said?.duration ?? 0, 0), LONGEST_VOICE);
  }

  get md5(): string {
    return this.#said?.md5 ?? '';
  }

  override get extra(): string {
    return extraOf(this.rcMsg);
  }
}

/** A recording that isn't sent yet. */
export class ImMessagePendingToSendVoice extends row('pendingToSendVoice', {
  pendingEntity: given<PendingSendVoiceMsgEntity>(),
}) {}

/** Of a kind that this app doesn't know. */
export class ImMessageUnsupported extends row('unsupportedMsg', {}) {}

// Messages of the server, and lines of the chat's own.

export class ImMessageArticle extends row('article', {}) {
  get #said() {
    const content = contentOf(this.rcMsg);
    return content instanceof QvArticleMessage ? content : undefined;
  }

  get splashUrl() {
    return this.#said?.splash;
  }
  get title() {
    return this.#said?.title;
  }
  get digest() {
    return this.#said?.digest;
  }
  get jumpUri() {
    return this.#said?.jumpUri;
  }
}

export class ImMessageTips extends row('tips', { content: text('') }) {}

const spans = every(
  nested(() => DeltaData),
  [],
);

/** A tip with different words for its sender and its receiver. */
export class ImMessageUnifyTips extends row('unifyTips', {
  sendData: at('sendData', spans),
  receivedData: at('receivedData', spans),
}) {}

export class ImMessageUploadAvatarTips extends row('uploadAvatarTips', {}) {
  readonly tips = '有头像时收到回复的几率更高';
  readonly actionText = '点击上传个人头像\u00a0>';
}

/** No message leads to it yet. */
export class ImMessageSafeWarning extends row('safeWarning', {}) {}

export class ImPrivateChatTipMessage extends row('privateChatTipMessage', { tips: text(''), icon: text('') }) {}

export class ImPrivateChatBlackBoxInformation extends row('privateChatBlackBoxInformation', {
  tips: text(''),
  jumpUri: text(''),
  jumpText: text(''),
  /** As "#ff0000". */
  jumpTextColor: at('jump_text_hex_color', text('')),
}) {}

export class ImPrivateChatMakeFriendsMessage extends row('chatMakeFriends', {
  richContent: text(''),
  msgType: int(-1),
}) {}

// Gifts and red packets.

export class ImMessageSendGift extends row('sendGift', {
  recipientUser: given<UserInfo>(),
  gift,
  giftCount: int(1),
}) {}

export class ImMessageSendFreeGift extends row('sendFreeGift', {
  gift,
  /** Nothing until it is known. */
  giftStatus: given<number | undefined>(),
}) {}

export class ImMessageSendGiftTip extends row('sendGiftTip', { content: text(''), gift }) {}

export class ImMessagePacketReceived extends row('messagePacketReceived', {
  icon: text('images/im_packet_received.png'),
  /** In the server's unit of income, as `moreGold`. */
  count: int(1),
  moreCount: int(0),
  moreGold: int(0),
}) {}

export class ImMessagePacketOverdue extends row('messagePacketOverdue', {
  tips: text(''),
  overdueTime: int(0),
}) {}

// Cards about people.

export class ImMessageGuestCard extends row('guestCard', { guestUser: given<UserInfo>() }) {}
export class ImMsgFriendAction extends row('friendAction', { msg: given('') }) {}
export class ImMsgFriendInfoCard extends card('friendInfoCard', {}) {}

export class ImMessageMarriageCard extends card('marriageCard', {
  chatIntroduce: text(''),
  firstPic: text(''),
}) {}

export class ImMessageDynamicTips extends row('dynamicTips', { dynamicInfo: given<DynamicInfo | undefined>() }) {}

export class ImMessageIntimacyUpgrade extends card('intimacyUpgrade', {
  level: int(0),
  isCurrentDrawReward: bool(false),
}) {}

export class ImMessageApplicationWechat extends card('applicationWechat', {}) {}
export class ImMessagePartialCopy extends card('partialCopy', { copyContent: text(''), fullContent: text('') }) {}
export class ImMessageActiveMedal extends row('activeMedal', { medal: given<Json>({}) }) {}

export class ImMessageTasteQuestionCard extends card('tasteQuestionCard', {
  tasteQuestionCardModel: jsonText(nested(() => TasteQuestionCardModel)),
}) {}

export class ImMsgLabourDayedInfoCard extends row('labourDayed', {
  cardType: at('type', int(1)),
  title: text(''),
  describe: text(''),
  link: text(''),
  cover: text(''),
}) {}

export class DeleteCloseFriendMessage extends card('deleteCloseFriend', { content: text('') }) {}

export class ImMessageCompanyRoomVideoCallRecord extends card('companyRoomVideoCallRecord', {
  status: int(0),
  duration: int(0),
}) {}

// Cards about clubs, rooms and pages.

export class ImMessageJoinCorner extends row('joinCorner', { cornerId: given<number>() }) {}

export class ImMessageJoinGroup extends row('inviteJoinGroup', {
  inviterMsg: text('你还没关注我呢！快关注下，下次有了适合的异性我好介绍给你'),
  /** Undefined if the server hasn't answered. */
  isInGroup: given<boolean | undefined>(),
}) {}

export class ImMessageGroupShared extends card('shareGroup', {
  targetGroup: given<Group>(),
  /** As the sender's app has set it. */
  hostInvited: bool(false),
}) {}

export class ImMessageRoomCard extends row('roomCard', { roomInfo: given<RoomInfo>() }) {}
export class ImMessagePlayRoomShared extends card('playRoomShared', { roomInfo: given<RoomInfo>() }) {}
export class ImMessageChatRoomShared extends card('chatRoomShared', { roomInfo: given<RoomInfo>() }) {}
export class ImMessageH5SharedMessage extends card('h5Share', { shareData: flat(map<Json>({})) }) {}
export class ImMessageLoveSharedMessage extends card('loveShared', { targetId: int(0) }) {}

/** All kinds. A new one stands here, and with its view in `features/chat/rows.ts`. */
export type ImMessageRow =
  | ImMessageText
  | ImMessageImage
  | ImMessageVoice
  | ImMessagePendingToSendVoice
  | ImMessageUnsupported
  | ImMessageArticle
  | ImMessageTips
  | ImMessageUnifyTips
  | ImMessageUploadAvatarTips
  | ImMessageSafeWarning
  | ImPrivateChatTipMessage
  | ImPrivateChatBlackBoxInformation
  | ImPrivateChatMakeFriendsMessage
  | ImMessageSendGift
  | ImMessageSendFreeGift
  | ImMessageSendGiftTip
  | ImMessagePacketReceived
  | ImMessagePacketOverdue
  | ImMessageGuestCard
  | ImMsgFriendAction
  | ImMsgFriendInfoCard
  | ImMessageMarriageCard
  | ImMessageDynamicTips
  | ImMessageIntimacyUpgrade
  | ImMessageApplicationWechat
  | ImMessagePartialCopy
  | ImMessageActiveMedal
  | ImMessageTasteQuestionCard
  | ImMsgLabourDayedInfoCard
  | DeleteCloseFriendMessage
  | ImMessageCompanyRoomVideoCallRecord
  | ImMessageJoinCorner
  | ImMessageJoinGroup
  | ImMessageGroupShared
  | ImMessageRoomCard
  | ImMessagePlayRoomShared
  | ImMessageChatRoomShared
  | ImMessageH5SharedMessage
  | ImMessageLoveSharedMessage;

export type ImMessageType = ImMessageRow['type'];
/** The record of a kind. */
export type RowOf<T extends ImMessageType> = Extract<ImMessageRow, { type: T }>;
