import { trackSocialPromptAgree } from '#/control/track/track_invite';
import { jumpToRoom } from '#/features/room/jump_to_room';
import type { PromptMsgBase } from '#/model/prompt_msg';
import type { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import type { UserBase } from '#/model/user_base';
import { ActionTokenUtil } from '#/utils/action_token_util';
import { askWithCard } from './ask_with_card';
import { getPromptText } from './invitation_texts';
import { SocialPrivateAlertPopupWidget } from './private_invite_wrap';
import { SocialAlertPopupWidget } from './social_alert_popup';

/** Tells that a friend is live, and takes the user there on a yes. */
export function showPrompt(prompt: PromptMsgBase, user: UserBase, room: RoomInfo) {
  const { roomType: roomKind = '', kind } = room;
  const actionToken = ActionTokenUtil.getRoomActionToken('invite');
  const about = { activeUser: UserInfo.fromUserBase(user), title: getPromptText(prompt), tag: prompt.activeUserTag };
  return askWithCard(
    (answers) =>
      kind.isPrivate ? (
        <SocialPrivateAlertPopupWidget roomKind={roomKind} {...about} {...answers} />
      ) : (
        <SocialAlertPopupWidget {...about} {...answers} />
      ),
    () => goToFriend(prompt, room, actionToken),
    kind.isPrivate ? { isUnasked: true } : { dismissible: true },
  );
}

export async function goToFriend(prompt: PromptMsgBase, room: RoomInfo, actionToken?: string) {
  const sourceParam = prompt.type === 'createLivePromptMsg' ? 'create_live' : 'join_live';
  await jumpToRoom(room, 'reminder', { sourceParam, actionToken });
  trackSocialPromptAgree(prompt);
}
