import { maidianApi } from '#/api/maidian';
import type { UserInfo } from '#/model/user';
import { getIsShowAttentionButton, saveIsShowAttentionButton } from '#/utils/prefs/chat';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ChatController } from '../chat_controller';
import { sendPrivateUnifyTipsCtrlMsg } from '../send_cards';
import { tipWords } from '../tips/tip_words';

/** Sends a user the invitation to follow back. False if it wasn't sent. */
export async function sendInviteGuide(user: UserInfo): Promise<boolean> {
  maidianApi.upload('ruoyindao_baoguang', 'click', { type: 'prite_msg_follow' });
  const [own, theirs] = tipWords.invitation();
  return !!(await sendPrivateUnifyTipsCtrlMsg(user, own, theirs));
}

/** Sends the invitation to follow back, once a day for each user. */
export async function inviteToFollow({ about, user }: ChatController) {
  if (!user) return;
  if (!getIsShowAttentionButton(user.id)) return showToastWidget('今天已经发过邀请了');
  const isOverPage = !about.isFullPage || about.fromPage === 'LiveRoom';
  maidianApi.upload('invitefollow_button_click', isOverPage ? 'click' : 'visit');
  if (!(await sendInviteGuide(user))) return showToastWidget('邀请没有发出，请稍后重试');
  saveIsShowAttentionButton(user.id);
  showToastWidget('已发出邀请');
}
