import { maidianApi } from '#/api/maidian';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { portraitFile } from '#/control/user/portrait_file';
import type { UserInfo } from '#/model/user';
import { permissions } from '#/platform/device/permissions';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import {
  TesMarVideoCallGuard,
  TesMarVideoCallPermission,
  TesMarVideoCallWidget,
} from '#/plugins/tesmar_videocall/tesmar_videocall';
import { maxLength } from '#/utils/common_util';
import { within } from '#/utils/within';
import { CallUtil } from './ringing';

const GUARD_EVENTS = new Map([
  ['onGuardServerStart', 'video_call_guard_server_start'],
  ['onGuardServerStop', 'video_call_guard_server_stop'],
]);
let forgetGuard = () => {};

/** Keeps the app running, so that calls reach its user. */
export async function startGuardService() {
  if (!DorvZTConfigManager.instance.isStartGuardService) return;
  forgetGuard();
  forgetGuard = TesMarVideoCallGuard.onStatus((status) => {
    const event = GUARD_EVENTS.get(status);
    if (event) maidianApi.upload(event, 'basic');
  });
  await TesMarVideoCallGuard.startGuardServer();
}

const PAGE = 'quelvar://com.tesmar.morva/live_one_call_page?target_id=';
/** Milliseconds that a call waits for the portrait. */
const PATIENCE = 3000;

/** How a call could be shown while the app is away: over other apps, in the phone's bar, or not at all. */
const Shown = { window: 0, notice: 1, nowhere: 2 } as const;

interface RemindedCall {
  user: UserInfo;
  /** For the statistics. */
  about: { uid: number; to_uid: number; type: number };
  /** Whether the call still rings once the portrait is loaded. */
  rings: () => boolean;
  onAnswer(): void;
  onHangUp(): void;
}

/** Shows a call while the app is in the background. */
export async function showVideoCallRemind({ user, about, rings, onAnswer, onHangUp }: RemindedCall) {
  const icon = (await within(PATIENCE, portraitFile(user))) ?? '';
  const canFloat = await TesMarVideoCallPermission.checkFloatPermission();
  const canNotify = canFloat || (await permissions.status('notifications')) === 'granted';
  if (!rings()) return;
  const uid = String(user.id);
  const call = { uid, icon, title: maxLength(user.nick, 6), desc: '邀请您进行视频通话', deeplink: PAGE + uid };
  if (canFloat) {
    TesMarVideoCallWidget.registerCallHandler({ onAnswer, onHangUp });
    TesMarVideoCallWidget.showVideoCallRemind(call);
  } else if (canNotify) LocalNotification.sendNotificationWithMain(call);
  if (canNotify) CallUtil.vibrateAndPlayAudioWithLoopInApp();
  const window_type = canFloat ? Shown.window : canNotify ? Shown.notice : Shown.nowhere;
  maidianApi.upload('receive_company_call_popup_window', 'visit', { ...about, window_type });
}
