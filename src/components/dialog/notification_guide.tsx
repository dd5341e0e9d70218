import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRoute, whileHere } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { permissions } from '#/platform/device/permissions';
import { hostPlatform } from '#/platform/host';
import { showQuestion } from '#/utils/dialog_util';
import { getNotificationPermissionTipsTimeStamp, updateNotificationPermissionTipsTimeStamp } from '#/utils/prefs/login';
import { getDaysFromUnixEpoch } from '#/utils/time_util';
import { ButtonRow, Card, CardHead, Words } from './card';

/** What notifications would tell the user, by the action after which the question comes. */
const REASONS = {
  comment: '当您的评论被回复或者点赞时，第一时间通知您',
  moments: '当对方赞了或者评论您的动态时，第一时间通知您',
  privatechat: '当对方回复您私聊消息时，第一时间通知您',
};
type PushType = keyof typeof REASONS;

/** Asks a user without notifications to allow them, every few days at most. Gives whether the question came. */
export async function offerNotifications(push_type: PushType): Promise<boolean> {
  const days = getDaysFromUnixEpoch() - getNotificationPermissionTipsTimeStamp();
  if (hostPlatform() === 'ios' || days < DorvZTConfigManager.instance.notificationTipsTimeInterval) return false;
  const status = await whileHere(permissions.status('notifications').catch(() => undefined)); // some phones can't tell
  if (!status || status === 'granted') return false;
  updateNotificationPermissionTipsTimeStamp();
  maidianApi.upload('notificationpush_popup_baoguang', 'visit', { push_type });
  const agrees = await showQuestion<boolean>(<NotificationGuide text={REASONS[push_type]} />);
  if (agrees) void allowNotices();
  if (agrees !== undefined)
    maidianApi.upload(`notificationpush_popup_turn${agrees ? 'on' : 'off'}`, 'click', { push_type });
  return true;
}

/** After some refusals the system doesn't ask any more: then its settings open. */
async function allowNotices() {
  const [status] = await permissions.request('notifications');
  if (status === 'never_ask_again') await permissions.openSettings();
}

function NotificationGuide({ text }: { text: string }) {
  const route = useRoute();
  const buttons = [
    { title: '取消', guard: true, onPress: () => route.close(false) },
    { title: '去打开', guard: true, onPress: () => route.close(true) },
  ];
  return (
    <Card buttons={<ButtonRow buttons={buttons} />}>
      <CardHead src="images/notification_permissions_bg.png" />
      <View style={s.words}>
        <Txt size={18} weight={600} color={colors.ink}>
          开启通知权限
        </Txt>
        <Words size={14} color={colors.muted}>
          {text}
        </Words>
      </View>
      <Tap guard role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <CloseMark />
      </Tap>
    </Card>
  );
}

const s = sheet({
  words: { alignItems: 'center', gap: 10, paddingTop: 14, paddingBottom: 24, paddingHorizontal: 28 },
  close: { position: 'absolute', right: 0, top: 0, padding: 12 },
});
