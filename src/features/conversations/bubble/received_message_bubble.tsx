import { emiter } from '#/base/events';
import { Obs } from '#/base/observable';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import type { PrivateMessage, SystemMessageChat } from '#/control/message/messages';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import { canShowTopMessagePopTips } from '#/features/chat/alerts';
import { checkVisible } from '#/features/chat/visibility';
import { showTaskBubble } from '#/features/greetings/paid/task_bubble';
import { paidGreetings } from '#/features/greetings/paid/use_paid_greetings';
import { isAnonymous } from '#/features/match/match_controller';
import { Dadavav } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import { keepingOf } from '#/platform/im/keeping';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { fromPageManager } from '#/utils/from_page_manager';
import { forSameUser } from '#/utils/same_user';
import { dismissGroupKeyAllToast, showToastWidget } from '#/utils/toast/toast_util';
import { type Bubble, bubbleOf } from './bubble_of';
import { SlidingBubble } from './sliding_bubble';

/** A message has come while the user is elsewhere: in the app or, behind others, in the phone's bar. */
export async function tellOfMessage(message: PrivateMessage | SystemMessageChat) {
  const bubble = bubbleOf(message);
  if (!bubble.words) return;
  if (message.type === 'chat') sendLocalNotification(message, bubble);
  if (!canShow(bubble) || !(await forSameUser(isVisible(message))) || !canShow(bubble)) return;
  if (paidGreetings()?.taskWith(bubble.sender.id)) showTaskBubble(bubble);
  else show(bubble);
}

/** Pages that show messages or visitors themselves, and those on which one introduces himself. */
const QUIET = [
  '/im_screen',
  '/match_im_screen',
  '/social_visitor',
  '/social_new_visitor',
  '/social_like_me',
  '/introduce_page',
  '/register_sex_select',
  '/login/upload_avatar',
];

/** Whether the user may be told now of what somebody has sent. */
export function canShow({ sender }: Pick<Bubble, 'sender'>): boolean {
  const page = fromPageManager.firstPageRouteName;
  const isInList = page === '/index' && PrivacyGlobalManager.instance.getCurrentTabPageName === 'social';
  const isInChat = Dadavav.instance.currentImScreenUser?.id === sender.id;
  return canShowTopMessagePopTips() && !QUIET.includes(page) && !isInList && !isInChat;
}

/** Whoever has no place in the list of conversations has none here. */
async function isVisible({ rcMsg: { conversationType, targetId, objectName } }: PrivateMessage | SystemMessageChat) {
  if (!keepingOf(objectName).kept) return true;
  const conversation = await imClient.getConversation(conversationType, targetId);
  if (conversationType === 1) await ImHideCacheManager.instance.getUsersHideStatus([Number(targetId)]); // he may be new
  return !!conversation && checkVisible(conversation);
}

/** The group of toasts at the upper edge, which shows one of them at a time. */
export const BUBBLES = 'message';
/** Milliseconds. */
const STAYS = 6000;
/** Whoever is written to without a pause reaches the top of his page all the same: after so long it is free for a while. */
const LONGEST = 15_000;
const FREE = 10_000;
const onScreen = new Obs<Bubble | undefined>(undefined);
let coveredSince = 0;
let freeSince = Number.NEGATIVE_INFINITY;
let end: ReturnType<typeof setTimeout>;
let isLeaving = false;
let next: Bubble | undefined;

/**
 * A new one takes the place of the last, unless that is going already. One that brings a button waits: nobody's finger is
 * to come down on it unasked.
 */
function show(bubble: Bubble) {
  const isOpen = !!onScreen.value;
  if (isOpen && (isLeaving || bubble.card === 'actionable')) {
    next = bubble;
    return;
  }
  const now = performance.now();
  const free = isOpen ? 0 : now - freeSince;
  const since = free > FREE ? now : coveredSince + free;
  const left = since + LONGEST - now;
  if (!isOpen && left < STAYS / 2) return;
  coveredSince = since;
  onScreen.value = bubble;
  clearTimeout(end);
  end = setTimeout(() => emiter.emit('click-receive-msg-close-btn'), Math.min(STAYS, left));
  if (isOpen) return;
  const onDismiss = () => {
    onScreen.value = next = undefined;
    isLeaving = false;
    freeSince = performance.now();
    clearTimeout(end);
  };
  const onLeaving = () => {
    isLeaving = true;
  };
  const onClosed = () => {
    const waiting = next;
    dismissGroupKeyAllToast(BUBBLES);
    if (waiting && canShow(waiting)) show(waiting);
  };
  const view = <SlidingBubble onScreen={onScreen} onLeaving={onLeaving} onClosed={onClosed} />;
  showToastWidget(view, { duration: Number.POSITIVE_INFINITY, groupKey: BUBBLES, onDismiss });
}

/** What he reads in the chat needn't lie over the way out of it. */
emiter.on('chat_in_sight', ({ id }) => {
  if (id === onScreen.value?.sender.id) emiter.emit('click-receive-msg-close-btn');
});

const CHAT = 'quelvar://com.tesmar.morva/im_screen?target_id=';

function sendLocalNotification({ rcMsg }: PrivateMessage | SystemMessageChat, { sender, words }: Bubble) {
  const { id: uid, nick: title, portrait: icon } = sender;
  const isNotice = ['QV:LikeMsg', 'QV:FollowMsg'].includes(rcMsg.objectName);
  const isInFront = Dadavav.instance.appLifecycleState === 'resumed';
  if (isNotice || isInFront || !DorvZTConfigManager.instance.showLocalNotification) return;
  if (!title.trim() || uid <= 0) return;
  const face = isAnonymous(uid) ? undefined : icon;
  const notice = { title, desc: words, icon: face, uid, deeplink: CHAT + uid };
  LocalNotification.sendNotificationWithMain(notice);
}
