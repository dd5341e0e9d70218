import type { Route } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { NobleManager } from '#/control/noble_manager';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { RoomHarassmentController } from '../parts/harassment';

/** The highest rank of nobility, whose owners can't be kicked out of a room. */
export const isNobleKing = ({ nobleInfo }: UserInfo) => nobleInfo?.noble === NobleManager.NobleKing;

/** Asks before it puts a user on the black list. Returns whether that was done. */
export function block(harassment: RoomHarassmentController, user: UserInfo): Promise<boolean | undefined> {
  const targetUserIsNobleKing = isNobleKing(user);
  const more = targetUserIsNobleKing ? '。（无法踢出国王贵族）' : '，且对方无法再进入你的直播间。';
  const content = `将该用户拉黑，你将不能收到对方的任何消息${more}`;
  const onConfirm = async (dialog: Route) => {
    const isDone = await harassment.addUserToBlackList(user.id, { targetUserIsNobleKing });
    showToastWidget(isDone ? `已拉黑${user.nick}` : '拉黑失败');
    dialog.close(isDone);
  };
  const question = { title: '提示', content, confirmText: '确认', destructive: true, onConfirm };
  return showConfirmDialog(question, { dismissible: true });
}

/** Takes a user off the black list. Returns whether that was done. */
export async function unblock(harassment: RoomHarassmentController, { id, nick }: Pick<UserInfo, 'id' | 'nick'>) {
  const isDone = await harassment.removeUserFromBlackList(id);
  showToastWidget(isDone ? `已解除对${nick}的拉黑` : '解除拉黑失败');
  return isDone;
}
