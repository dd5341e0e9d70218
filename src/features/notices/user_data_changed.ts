import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { emiter } from '#/base/events';
import { nav } from '#/base/navigation';
import { int, isMap, type Json, nested, record } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { updateRcUserInfo } from '#/control/sdk/sdk_adapter';
import {
  VipPrivilegeAdjustSecondStageTrack as byOffer,
  VipPrivilegeAdjustFistStageTrack as bySource,
} from '#/control/track/track_vip';
import { untilTold } from '#/control/until_told';
import { realAuth } from '#/features/certification/real_auth_controller';
import { showBuyGiftBagSuccessPage } from '#/features/gifts/bag/gift_bag_success';
import { giftBags } from '#/features/gifts/bag/new_user_introduce_manager';
import { IntimacyManager } from '#/features/intimacy/intimacy_manager';
import { isLoggedOutByRisk } from '#/features/login/stopped_by_risk';
import { thisLogin } from '#/features/login/this_login';
import { prompt } from '#/features/room/prompt';
import { RoomAgent } from '#/features/room/room_agent';
import { wearDecorations } from '#/features/room/wear_decorations';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { vipOffer } from '#/features/wallet/vip_offer';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { GiftModel } from '#/model/gift';
import { UserLevelChangedModel } from '#/model/level';
import type { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import { attempt } from '#/utils/attempt';
import { getDurationRemainTimeDesc } from '#/utils/time_util';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has become a member, or is one no more. */
    vip_status_changed: undefined;
    /** The user's new rank among the nobles. */
    noble_status_changed: number;
    /** The user and this one follow each other now. */
    dynamic_follow_success: number;
    /** A friendship of the user has begun or ended. */
    refresh_my_friends_list: number;
  }
}

/** What has changed in the user's data. The server sends the position in this list. */
enum Change {
  level,
  portrait,
  face,
  guard,
  lover,
  activityResource,
  risk,
  bill,
  vip,
  noble,
  hideInfo,
  speedTask,
  giftBag,
  intimacy,
  mentor,
  role,
  balance,
  giftWall,
  friendship,
}

class Told extends record({
  status: int(),
  guardWho: nested(() => UserBase),
  taskType: int(),
  /** In seconds. */
  remainTime: int(0),
  targetUid: int(0),
  score: int(0),
  level: int(0),
  recommendUid: int(0),
  updateType: int(),
  opType: int(),
  uid: int(0),
  gift: nested(() => GiftModel),
}) {}

/**
 * Handles what the message itself tells: the changed value, as read and as sent, and the whole message. False: the user's
 * record hasn't changed and isn't loaded again.
 */
const steps: Partial<Record<Change, (told: Told, json: Json, extra: Json) => unknown>> = {
  async [Change.level](_, json) {
    DorvZTConfigManager.instance.clearActivityBannedStatus();
    void DorvZTConfigManager.instance.queryImPushTurnOff();
    const room = RoomAgent.getLatestJoinRoom();
    const reached = UserLevelChangedModel.fromJson(json);
    if (!reached.medal || !room) return;
    const { showLevelUp } = await import('#/components/level/level_up_pop');
    prompt(() => showLevelUp(reached), room);
  },
  [Change.portrait]: ({ status = -1 }) => change({ ...portraits[status] }),
  [Change.face]({ status }) {
    if (status !== undefined) realAuth().setFaceVerifyStatus(status);
    const { taskCenterTaskABModel: tasks } = DorvZTConfigManager.instance;
    if (status === CERTIFIED && tasks?.onoff) emiter.emit('refresh_task_center_tasks');
  },
  [Change.guard]({ status, guardWho }) {
    if (status !== undefined) tellAll({ guardWho });
    return false;
  },
  async [Change.activityResource]() {
    await wearDecorations();
    tellAll({});
    return false;
  },
  [Change.risk]: (_, json) => json.level === undefined || !isLoggedOutByRisk(json),
  [Change.bill]() {
    void payAdapter.renew();
    return false;
  },
  [Change.speedTask]({ taskType, remainTime }) {
    if (taskType !== undefined) prompt(() => showSpeedTask(taskType, remainTime));
  },
  async [Change.giftBag]({ gift }, { background_url: picture }, { pendant_title }) {
    if (!picture) return;
    giftBags().hide();
    void showBuyGiftBagSuccessPage({ background: String(picture), gift: gift?.id ? gift : undefined });
    const title = String(pendant_title ?? '');
    if (title) duvArurConfig.clearDuvarurListByTitle(title);
    else await duvArurConfig.getConfig();
    emiter.emit('morva_pay_callback');
    emiter.emit('refresh_link_card');
    emiter.emit('update_guanjian', title);
  },
  [Change.intimacy]({ targetUid, level, score }) {
    void IntimacyManager.instance.handleIntimacyScoreChanged(targetUid, level, score);
    return false;
  },
  [Change.mentor]: ({ recommendUid }) => change({ recommendUid }),
  [Change.balance]: () => void payAdapter.renew(),
  [Change.giftWall]({ updateType }) {
    if (updateType === 0) emiter.emit('refresh_gift_wall');
    if (updateType === 1) emiter.emit('refresh_back_pack');
    return updateType !== undefined && updateType > 1 && !!RoomAgent.getLatestJoinRoom();
  },
  [Change.friendship]({ opType, uid }) {
    if (!uid) return false;
    const relations = UserRelationshipManager.instance;
    if (opType === 1) {
      relations.putUserInFriendsMap({ id: uid });
      emiter.emit('dynamic_follow_success', uid);
    } else relations.removeUserInFriendsMap(uid);
    emiter.emit('refresh_my_friends_list', uid);
    RoomAgent.getLatestJoinRoom()?.onLiveUsersController.getOnLiveItemControllerByUserId(uid)?.update();
  },
};

/** What follows once the user's record is up to date. */
const ends: Partial<Record<Change, (me: UserInfo) => unknown>> = {
  [Change.portrait]: updateRcUserInfo,
  [Change.vip]() {
    emiter.emit('vip_status_changed');
    bySource.trackBuySuccessful(bySource.fromPage);
    byOffer.trackBuySuccessful(vipOffer.activityType);
  },
  [Change.noble]: ({ nobleInfo }) => nobleInfo && emiter.emit('noble_status_changed', nobleInfo.noble),
  [Change.role]: () => emiter.emit('user_change_role_notification'),
};

/** Changes that the user's record doesn't show. They are also handled if the message comes late. */
const ELSEWHERE = [Change.face, Change.bill, Change.intimacy, Change.balance, Change.giftWall, Change.friendship];

export async function onUserDataChanged({ extra }: PrivateMessageCtrl, isLate = false) {
  if (!extra) return;
  const json = decodeExtraJson(extra);
  const kind = json.changed_type as Change;
  const about = isMap(json.changed_value) ? json.changed_value : {};
  let hasNewRecord = true;
  if (!isLate || ELSEWHERE.includes(kind))
    await attempt(`change of ${Change[kind]}`, async () => {
      hasNewRecord = (await steps[kind]?.(Told.fromJson(about), about, json)) !== false;
    });
  if (!hasNewRecord) return;
  const me = await untilTold(thisLogin(), () => Dadavav.instance.doUpdateCurrentLoginUserInfo('user_data_changed'));
  if (me) await ends[kind]?.(me);
}

const CERTIFIED = 3;
/** The state of the portrait by the result of its check; on 2 it is the user's own, but not yet approved. */
const portraits: Record<number, Partial<UserInfo>> = {
  0: { defaultPortrait: 1, portraitCheck: 0 },
  1: { defaultPortrait: 0, portraitCheck: 1 },
  2: { defaultPortrait: 0, portraitCheck: 0 },
  3: { defaultPortrait: 1, portraitCheck: 0 },
};

const change = (news: Partial<UserInfo>) => Dadavav.instance.changeUser((me) => Object.assign(me, news));

function tellAll(news: Partial<UserInfo>) {
  const me = change(news);
  if (me) emiter.emit('current_user_info.update', me);
}

/** Tasks by which one becomes a matchmaker sooner. */
async function showSpeedTask(taskType: number, seconds: number) {
  const task = taskType === 0 ? '被守护' : '绑定师傅';
  const rest = seconds
    ? `还差${getDurationRemainTimeDesc(seconds)}可申请红娘\n可在连麦任务中查看时长`
    : '快去申请开通红娘吧～';
  const isAgreed = await showConfirmDialog({
    singleButton: true,
    content: `恭喜你完成了${task}的加速任务，${rest}`,
    confirmText: seconds ? '知道了' : '立即申请',
  });
  if (isAgreed && !seconds) void nav.push('/registered_h5_application');
}
