import { registry } from '#/base/controller';
import { Logger } from '#/base/logger';
import { here } from '#/base/navigation';
import { Act } from '#/control/act';
import { trackImClickVideo } from '#/control/track/track_calls';
import { isUserOnLive } from '#/features/room/pre_check';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { isOffline } from '#/platform/device/is_offline';
import { showToastWidget } from '#/utils/toast/toast_util';
import { CompanyCall } from './call';
import { Blocked, type CallConditions, handleCallConditions, trackCallBlocked } from './call_conditions';
import { OutgoingCall } from './outgoing_call';

/** Where a call was started, for the statistics. */
export enum CallSource {
  chat = 1,
  record,
  history,
  recommendedRow,
  recommendedPage,
  halfChat,
}

/** Calls a user, or says why that isn't possible. */
export const videoCall = (user: UserInfo, source: CallSource, how?: CallConditions) => calling.run(user, source, how);

/** Buttons for calls show its progress. */
export const calling = new Act(call, { to: ({ id }) => id });

async function call(user: UserInfo, source: CallSource, how?: CallConditions) {
  const uid = Dadavav.instance.currentLogonUser?.id;
  trackImClickVideo({ uid, to_uid: user.id, source, isReceiver: 0 });
  const isHere = here();
  const obstacle = await findObstacle();
  if (obstacle) {
    showToastWidget(obstacle.words);
    return trackCallBlocked(obstacle.reason, 0);
  }
  if (!(await handleCallConditions(user, 0, how)) || !isHere()) return;
  if (CompanyCall.current) Logger.info('a call is under way, skip this one');
  else registry.put(new OutgoingCall(user));
}

async function findObstacle() {
  if (await isOffline()) return { words: '网络连接异常', reason: Blocked.offline };
  if (isUserOnLive()) return { words: '你当前正在麦上哦，下麦才能视频通话', reason: Blocked.onMic };
}
