import { maidianApi } from '#/api/maidian';
import { jumpUtil } from '#/components/open_person';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { trackDynamicV2SayHiClick, trackDynamicV2SendMesClick } from '#/control/track/track_dynamic';
import { announceGreeting, like } from '#/features/greetings/greet';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

interface Greeting {
  /** The page with the button. */
  fromPage?: string;
  /** The card's place in its list. Without it, the greeting comes from a card's sheet. */
  index?: number;
  showVideoIcon?: boolean;
}

/** Opens a small chat with the author of a moment. If they haven't talked yet, the first words there are a greeting. */
export function greetAuthor(author: UserInfo, greeting: Greeting) {
  const trackTap = author.isLike ? trackDynamicV2SendMesClick : trackDynamicV2SayHiClick;
  void jumpUtil.jumpToHalfImScreenPage(author, 'dynamic', {
    showVideoIcon: !!greeting.showVideoIcon && DorvZTConfigManager.instance.imIsShowVideo !== 0,
    function: (words) =>
      withPhone('nearbylike', () => greetings.run(author, () => greet(author, words, greeting.index))),
  });
  trackTap(greeting.fromPage);
}

/** Sends one greeting at a time to each author: `send` does so. */
export const greetings = new Act((_: UserInfo, send: () => Promise<void>) => send(), { to: ({ id }) => id });

async function greet(author: UserInfo, words: string, index?: number) {
  const isOnCard = index !== undefined;
  const liked = await like(author.id, words);
  if (liked !== 'now' && liked !== 'before') return;
  // To an author greeted before, the words go out from the sheet, but not from a card.
  if (liked === 'now' || !isOnCard) await sayHello(author, words);
  if (isOnCard) track(author, index);
}

async function sayHello(author: UserInfo, words: string) {
  if (!(await RandomCustomMessage.sendRandomMessage(author.id, words, { mdToken: author.token }))) return;
  author.isLike = 1;
  showToastWidget('打招呼成功');
  announceGreeting(author.id);
}

function track({ alinestatus: status, distance, id, isLike, token }: UserInfo, index: number) {
  const uid = String(id);
  const success = isLike === 1 ? 1 : 0;
  maidianApi.upload('like_callback_successful', 'visit', { position: 'photo', to_uid: uid, success });
  const place = { position: String(index + 1), region: 'like' };
  maidianApi.upload('first_click_stranger', 'click', { uid, ...place, status, distance, token });
}
