import type { ComponentType } from 'react';
import type { ChatController } from '#/control/chat/chat_controller';
import type { ImMessageType, RowOf } from '#/control/chat/messages';
import { TextWords } from './text_words';
import { TipsRow, UnsupportedRow } from './tip_rows';

/** What the view of a row gets. */
export interface Of<Row> {
  row: Row;
  /** Its own chat, whichever lies on top. */
  chat: ChatController;
  isMine: boolean;
}

interface Look<T extends ImMessageType> {
  /**
   * `line`: across the width, whoever it is from. `bubble`: words, for which the row has a bubble. `card`: something with a
   * shape of its own, beside the portrait. `bare`: without a portrait, at the side of whoever it is from.
   */
  as: 'line' | 'bubble' | 'card' | 'bare';
  view?: ComponentType<Of<RowOf<T>>>;
  /** Its sender doesn't see it. */
  onlyReceived?: true;
}

/** Every kind of row in a chat. Without a view, it shows nothing yet. Its record stands in `control/chat/messages.ts`. */
export const rows: { [T in ImMessageType]: Look<T> } = {
  text: { as: 'bubble', view: TextWords },
  image: { as: 'card' },
  voice: { as: 'card' },
  pendingToSendVoice: { as: 'card' },

  tips: { as: 'line', view: TipsRow },
  unsupportedMsg: { as: 'line', view: UnsupportedRow },
  safeWarning: { as: 'line' },
  uploadAvatarTips: { as: 'line' },
  intimacyUpgrade: { as: 'line' },
  unifyTips: { as: 'bare' },
  privateChatTipMessage: { as: 'bare', onlyReceived: true },
  privateChatBlackBoxInformation: { as: 'bare', onlyReceived: true },
  chatMakeFriends: { as: 'bare', onlyReceived: true },
  friendAction: { as: 'bubble', onlyReceived: true },

  sendGift: { as: 'card' },
  sendFreeGift: { as: 'card' },
  sendGiftTip: { as: 'bare', onlyReceived: true },
  messagePacketReceived: { as: 'bare', onlyReceived: true },
  messagePacketOverdue: { as: 'bare', onlyReceived: true },

  article: { as: 'bare', onlyReceived: true },
  guestCard: { as: 'card' },
  friendInfoCard: { as: 'bare' },
  marriageCard: { as: 'card' },
  targetUserPersonInfo: { as: 'bare', onlyReceived: true },
  matchInfoCard: { as: 'bare', onlyReceived: true },
  dynamicTips: { as: 'bare', onlyReceived: true },
  applicationWechat: { as: 'card' },
  partialCopy: { as: 'bubble' },
  activeMedal: { as: 'card' },
  tasteQuestionCard: { as: 'card' },
  labourDayed: { as: 'card' },
  deleteCloseFriend: { as: 'card' },
  companyRoomVideoCallRecord: { as: 'bubble' },

  joinCorner: { as: 'card' },
  inviteJoinGroup: { as: 'card', onlyReceived: true },
  shareGroup: { as: 'card' },
  roomCard: { as: 'card' },
  playRoomShared: { as: 'card' },
  chatRoomShared: { as: 'card' },
  h5Share: { as: 'card' },
  loveShared: { as: 'card' },
};
