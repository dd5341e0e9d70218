import { toastFailure } from '#/api/request';
import { here } from '#/base/navigation';
import { showPictureDialog } from '#/components/dialog/picture_dialog';
import { showAddFriendDialog } from '#/features/avatar/add_friend_dialog';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { noMoney } from '#/features/wallet/spend';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { UserInfo } from '#/model/user';
import { heOrShe } from '#/utils/user_texts';
import { giveInChat } from '../gifts/give_in_chat';

type MsgType = 'VIDEO' | 'IMAGE' | 'VOICE';

const forFriends: Record<MsgType, { title: string; imageAsset: string; imageWidth: number }> = {
  VOICE: { title: '添加密友才能发送语音消息', imageAsset: 'images/add_friend_voice_bg.png', imageWidth: 320 },
  IMAGE: { title: '添加密友才能发送图片消息', imageAsset: 'images/add_friend_image_bg.png', imageWidth: 320 },
  VIDEO: { title: '添加密友后,才能进行视频通话', imageAsset: 'images/add_friend_video.png', imageWidth: 140 },
};

/** Says that only close friends can do this, and offers to become one. True once the two are. */
export async function showSendMsgLimit(user: UserInfo, msgType: MsgType): Promise<boolean> {
  if (!(await showPictureDialog({ ...forFriends[msgType], btnText: '加密友' }))) return false;
  return befriend(user);
}

/** Offers a close friendship with the other user. True once it exists. */
export async function befriend(user: UserInfo, fromPage = ''): Promise<boolean> {
  return !!(await showAddFriendDialog(user, fromPage, (gift) => give(user, gift)));
}

async function give(to: UserInfo, gift: GiftModel): Promise<boolean> {
  const isHere = here();
  const answer = await giveInChat({ to, gift, tab: Tab.normal });
  if (answer.errorCode === noMoney.errorCode) void showChargeDialog({ isHere });
  else if (answer.errorCode !== 0) toastFailure(answer);
  return answer.errorCode === 0;
}

/** What a call needs: that the user follows the other, that the other follows back, or both. */
export type CallVideoLimitType = 'FOCUS' | 'INVITE' | 'FOCUSANDINVITF';

/** True if the user wants to do it. */
export async function showCallVideoLimit(user: UserInfo, limitType: CallVideoLimitType): Promise<boolean> {
  const who = heOrShe(user, '她');
  const isMutual = limitType !== 'FOCUS';
  const answer = await showPictureDialog({
    imageAsset: 'images/add_friend_video.png',
    imageWidth: 140,
    title: isMutual ? '需要与对方成为好友(互相关注)，才能与对方进行视频通话' : '需要关注对方才能进行视频通话',
    btnText: limitType === 'INVITE' ? `邀请${who}回关` : `关注${who}`,
    btnSubText: limitType === 'FOCUSANDINVITF' ? `并邀请${who}回关` : undefined,
  });
  return answer === true;
}
