import type { ComponentType } from 'react';
import { CallRecord } from '#/features/calls/chat_views';
import { isMe } from '#/model/dadavav';
import { ImJoinCornerCard, ImShareGroup, isNoticeOnly } from './cards/club_cards';
import { FollowInvitation } from './cards/follow_invitation';
import { HoldingHands, LoveShared, PageShared } from './cards/page_cards';
import { GuestCard, MarriageCard } from './cards/people_cards';
import { ChatRoomShared, PlayRoomShared, RoomCard } from './cards/room_cards';
import { ActiveMedal, CloseFriendRemoved, MomentTip } from './cards/small_cards';
import { TasteQuestion } from './cards/taste_question';
import type { ChatController } from './chat_controller';
import { FreeGiftCard, GiftCard, GiftTip } from './gifts/gift_rows';
import { isPacketHidden, PacketOverdue, PacketReceived } from './gifts/packet_rows';
import type { ImMessageRow, ImMessageType, RowOf } from './messages';
import { ArticleCard } from './notices/article_card';
import {
  BlackBoxInformation,
  IntimacyUpgrade,
  MakeFriends,
  PrivateChatTip,
  SafeWarning,
  UnifyTips,
  UploadAvatarTips,
} from './notices/notice_rows';
import { isForRole, saysNothing, upgradeWords } from './notices/notice_words';
import { ApplicationWechat, FriendAction, PartialCopy } from './notices/requests';
import { ImageBubble } from './pictures/image_bubble';
import { TextWords } from './text_words';
import { TipsRow, UnsupportedRow } from './tip_rows';
import { ImVoiceMsgPlayer, ImVoiceMsgUploader } from './voice/voice_rows';

/** What the view of a row gets. */
export interface RowProps<Row> {
  row: Row;
  chat: ChatController;
  isMine: boolean;
}

export interface Look<T extends ImMessageType> {
  /**
   * `line`: across the width, the same for every sender. `bubble`: words, which get a bubble beside the portrait. `card`: a
   * view with a shape of its own beside the portrait. `bare`: without a portrait, on the sender's side.
   */
  as: 'line' | 'bubble' | 'card' | 'bare';
  view?: ComponentType<RowProps<RowOf<T>>>;
  /** For kinds of which some rows are a `line`. */
  isLine?: (of: RowProps<RowOf<T>>) => boolean;
  /** It shows nothing to this user. */
  isEmpty?: (row: RowOf<T>) => boolean;
  /** Not shown to its sender. */
  onlyReceived?: true;
  /** Shows its sender whether it was read. */
  tellsRead?: true;
}

/** Every kind of row in a chat. Without a view, it shows nothing yet. Its record stands in `features/chat/messages.ts`. */
export const rows: { [T in ImMessageType]: Look<T> } = {
  text: { as: 'bubble', view: TextWords, tellsRead: true },
  image: { as: 'card', view: ImageBubble, tellsRead: true },
  voice: { as: 'card', view: ImVoiceMsgPlayer, tellsRead: true },
  pendingToSendVoice: { as: 'card', view: ImVoiceMsgUploader },

  tips: { as: 'line', view: TipsRow },
  unsupportedMsg: { as: 'line', view: UnsupportedRow },
  safeWarning: { as: 'line', view: SafeWarning },
  uploadAvatarTips: { as: 'line', view: UploadAvatarTips },
  intimacyUpgrade: { as: 'line', view: IntimacyUpgrade, isEmpty: (row) => !upgradeWords(row) },
  unifyTips: { as: 'line', view: UnifyTips, isEmpty: saysNothing },
  privateChatTipMessage: { as: 'line', view: PrivateChatTip, onlyReceived: true, isEmpty: (row) => !row.tips.trim() },
  privateChatBlackBoxInformation: { as: 'line', view: BlackBoxInformation, onlyReceived: true },
  chatMakeFriends: { as: 'line', view: MakeFriends, onlyReceived: true, isEmpty: (row) => !isForRole(row.msgType) },
  friendAction: { as: 'bubble', view: FriendAction, onlyReceived: true },

  sendGift: { as: 'card', view: GiftCard, tellsRead: true },
  sendFreeGift: { as: 'card', view: FreeGiftCard },
  sendGiftTip: { as: 'bare', view: GiftTip, onlyReceived: true },
  messagePacketReceived: { as: 'line', view: PacketReceived, onlyReceived: true, isEmpty: isPacketHidden },
  messagePacketOverdue: { as: 'line', view: PacketOverdue, onlyReceived: true },

  article: { as: 'line', view: ArticleCard, onlyReceived: true },
  guestCard: { as: 'card', view: GuestCard },
  friendInfoCard: { as: 'bare' },
  marriageCard: { as: 'card', view: MarriageCard },
  dynamicTips: { as: 'line', view: MomentTip, onlyReceived: true },
  applicationWechat: { as: 'card', view: ApplicationWechat, tellsRead: true },
  partialCopy: { as: 'bubble', view: PartialCopy, tellsRead: true },
  activeMedal: { as: 'card', view: ActiveMedal, tellsRead: true },
  tasteQuestionCard: { as: 'card', view: TasteQuestion, tellsRead: true },
  labourDayed: { as: 'card', view: HoldingHands },
  deleteCloseFriend: { as: 'card', view: CloseFriendRemoved },
  companyRoomVideoCallRecord: { as: 'bubble', view: CallRecord },

  joinCorner: { as: 'card', view: ImJoinCornerCard },
  inviteJoinGroup: { as: 'card', view: FollowInvitation, onlyReceived: true },
  shareGroup: { as: 'card', view: ImShareGroup, isLine: isNoticeOnly },
  roomCard: { as: 'card', view: RoomCard },
  playRoomShared: { as: 'card', view: PlayRoomShared },
  chatRoomShared: { as: 'card', view: ChatRoomShared },
  h5Share: { as: 'card', view: PageShared },
  loveShared: { as: 'card', view: LoveShared },
};

/** Whether a row shows anything to this user. */
export function isVisible(row: ImMessageRow): boolean {
  const { view, onlyReceived, isEmpty } = rows[row.type] as Look<ImMessageType>;
  return !!view && !(onlyReceived && isMe(row.sender.id)) && !isEmpty?.(row);
}
