import { useEffect } from 'react';
import { Animated } from 'react-native';
import { useEvent } from '#/base/controller';
import { emiter } from '#/base/events';
import { useFromAbove } from '#/components/from_above';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import type { PrivateMessage, SystemMessageChat } from '#/control/message/messages';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import { canShowTopMessagePopTips } from '#/features/chat/alerts';
import { currentImScreenUser } from '#/features/chat/open_chats';
import { checkVisible } from '#/features/chat/visibility';
import { showTaskBubble } from '#/features/greetings/paid/task_bubble';
import { paidGreetings } from '#/features/greetings/paid/use_paid_greetings';
import { isAnonymous } from '#/features/match/match_controller';
import { Dadavav } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import { keepingOf } from '#/platform/im/keeping';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { fromPageManager } from '#/utils/from_page_manager';
import { dismissGroupKeyAllToast, showToastWidget } from '#/utils/toast/toast_util';
import { type Bubble, bubbleOf } from './bubble_of';
import { InformationPopUps } from './information_pop_ups';

declare module '#/base/events' {
  interface AppEvents {
    /** Closes the bubble of a new message. */
    'click-receive-msg-close-btn': undefined;
  }
}

/** Shows a new message at the upper edge of any page, or as a notification of the phone while the app is away. */
export async function tellOfMessage(message: PrivateMessage | SystemMessageChat) {
  const bubble = bubbleOf(message);
  if (!bubble.words) return;
  if (message.type === 'chat') sendLocalNotification(message, bubble);
  if (!(await isVisible(message)) || !canShow(bubble)) return;
  if (paidGreetings()?.taskWith(bubble.sender.id)) showTaskBubble(bubble);
  else showToastWidget(<SlidingBubble bubble={bubble} />, { duration: STAYS, groupKey: BUBBLES });
}

/** The group of toasts at the upper edge: a new one replaces the last. */
export const BUBBLES = 'message';
/** Milliseconds. */
const STAYS = 6000;

/** Slides down from the upper edge of the screen. A finger can push it up again. */
function SlidingBubble({ bubble }: { bubble: Bubble }) {
  const { frame, come, go } = useFromAbove(() => emiter.emit('click-receive-msg-close-btn'));
  useEffect(come, [come]);
  useEvent('click-receive-msg-close-btn', () => go(() => dismissGroupKeyAllToast(BUBBLES)));
  return (
    <Animated.View {...frame}>
      <InformationPopUps bubble={bubble} />
    </Animated.View>
  );
}

/** Pages that show messages or visitors themselves, and those of the registration. */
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

/** Whether the page that is open lets bubbles of this sender appear. */
export function canShow({ sender }: Pick<Bubble, 'sender'>): boolean {
  const page = fromPageManager.firstPageRouteName;
  const isInList = page === '/index' && PrivacyGlobalManager.instance.getCurrentTabPageName === 'social';
  const isInChat = currentImScreenUser()?.id === sender.id;
  return canShowTopMessagePopTips() && !QUIET.includes(page) && !isInList && !isInChat;
}

/** Only conversations that the list shows have bubbles. */
async function isVisible({ rcMsg: { conversationType, targetId, objectName } }: PrivateMessage | SystemMessageChat) {
  if (!keepingOf(objectName).kept) return true;
  const conversation = await imClient.getConversation(conversationType, targetId);
  if (conversationType === 1) await ImHideCacheManager.instance.getUsersHideStatus([Number(targetId)]); // for a new sender
  return !!conversation && checkVisible(conversation);
}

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
