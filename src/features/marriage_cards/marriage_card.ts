import { blindAction } from '#/api/blind_action';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { here, nav, type PageArgs } from '#/base/navigation';
import { showPictureDialog } from '#/components/dialog/picture_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import type { FirstGreeting } from '#/features/greetings/greet_from_card';
import { Dadavav } from '#/model/dadavav';
import { BlindDateCardModel } from '#/model/dating_card';
import { getBlindDateThumbUpUserCount, setBlindDateThumbUpUserCount } from '#/utils/prefs/social';
import { showToastWidget } from '#/utils/toast/toast_util';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has published a marriage card. */
    refresh_my_blind_card_h5: undefined;
  }
}

const EDITOR = '/blind_date_publish_message_edit';

/** Opens the editor of the user's card, if the portrait is approved. */
export function publishMarriageCard(enter: string, ...args: PageArgs<typeof EDITOR>) {
  const me = Dadavav.instance.currentLogonUser;
  maidianApi.upload('blindcard_click_send', 'click', { enter });
  if (me?.isAvatarInReview) return showToastWidget('头像正在加速审核中，请稍后再来吧');
  if (me?.portraitCheck === 1) return void nav.push(EDITOR, ...args);
  showToastWidget('请先上传头像');
  void showQuickUploadAvatar({ source: 'data_head_way' });
}

/** The server has taken the user's card. */
export async function handleRefreshBlindDateCard() {
  await Dadavav.instance.doUpdateCurrentLoginUserInfo('');
  emiter.emit('refresh_my_blind_card_h5');
  showToastWidget('您的征婚卡已发布成功，请等待审核通过');
}

/** The user's own card, with status 0 if there is none. Undefined if the request failed. */
export async function ownMarriageCard(): Promise<BlindDateCardModel | undefined> {
  const answer = await blindAction.getMyBlindDateCardDetailInfo(Dadavav.instance.currentLogonUser?.id);
  return answer?.read(({ blind_date_card: card }) => BlindDateCardModel.fromJson(card ?? {}));
}

/** Counts first greetings because of a card. True for the one after which the user is reminded to publish a card. */
export function countFirstGreeting(): boolean {
  const count = getBlindDateThumbUpUserCount() + 1;
  setBlindDateThumbUpUserCount(count);
  return count === DorvZTConfigManager.instance.blindDateTipsCount;
}

/**
 * Reminds users who greet others because of their cards, but have none, to publish one. Gives what becomes of the
 * greeting.
 */
export async function offerOwnMarriageCard(): Promise<FirstGreeting> {
  const isHere = here();
  const card = await ownMarriageCard();
  if (!isHere() || !card || ![NONE, REFUSED].includes(card.status) || !countFirstGreeting()) return 'counted';
  maidianApi.upload('blindcard_send_pop_show', 'visit');
  const choice = await showPictureDialog(
    {
      imageAsset: 'images/blind_date_pop_bg.png',
      imageWidth: 320,
      title: '发布征婚卡让Ta也能找到你',
      text: '新发布的征婚卡也会被优先展示',
      btnText: '去发布',
      btnSubText: '(仅需一分钟)',
    },
    { dismissible: true },
  );
  if (choice) {
    void nav.push(EDITOR);
    maidianApi.upload('blindcard_click_send', 'click', { enter: 'pop' });
  } else if (choice === false) maidianApi.upload('blindcard_send_pop_close', 'click');
  return choice === false ? 'uncounted' : 'withheld';
}
const [NONE, REFUSED] = [0, 3];
