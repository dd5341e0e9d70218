import { datingAction } from '#/api/dating_action';
import { toastNoAnswer } from '#/api/request';
import { LinkCardType } from '#/api/room/cards';
import { roomAction } from '#/api/room_action';
import { registry } from '#/base/controller';
import { nav } from '#/base/navigation';
import { int } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { permissionUtil } from '#/components/permission_util';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { sendRequestToJoinRoomPrivateCtrlMsg } from '#/control/message/sending';
import { NotBindWechatController } from '#/features/login/not_bind_wechat_controller';
import { PrivateVipManager } from '#/features/private_vip/private_vip_manager';
import type { Entry } from '#/features/room/enter_room';
import { refuse } from '#/features/room/pre_check';
import { wearDecorations } from '#/features/room/wear_decorations';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { showInsufficientMoney } from '#/features/wallet/recharge/insufficient_money';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { PrivateRoomJoinLiveConfig } from '#/model/private_room';
import type { RoomInfo } from '#/model/room';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { joinPrivateRoom, openPrivateRoom } from './join_private_room';
import { freeMinutesOf } from './private_price';

/** What the dialog tells a man who asks for the mic of a private room. */
export interface Application {
  room: RoomInfo;
  jumpSource: string;
  sourceParam: string;
  // What is free: some dates, a minute for each card, and the minutes of a membership with the host.
  freePrivateTimes: number;
  linkCardCount: number;
  freeMinutes: number;
}

/** Opens the page to bind a phone number if the user has none, and gives false: the server would take no payments. */
export function sendToBindPhone(): false | undefined {
  const binding = registry.find(NotBindWechatController);
  if (!binding?.bindInfoLoaded || binding.phone) return;
  void nav.push('/not_bindding_wechat_login', { source: 'room_apply' });
  return false;
}

/** The mic of private rooms is paid by the minute, so each role has its own way in. */
export async function enterPrivateRoom(entry: Entry): Promise<boolean> {
  const { room, jumpSource, acceptInvite, convertPrivate } = entry;
  const me = Dadavav.instance.currentLogonUser;
  if (!me) return false;
  if (Dadavav.instance.isAdminUser()) return enterAsAdministrator(entry);
  if (room.creatorId === me.id) return openPrivateRoom(room, 'host', jumpSource);
  const isMan = me.gender === Gender.male;
  if (isMan && isProfitHidden()) return false;
  if (acceptInvite || convertPrivate) return join(entry, isMan);
  return isMan ? apply(entry) : request(entry);
}

/** The host has invited the user. */
async function join(entry: Entry, isMan: boolean): Promise<boolean> {
  if (isMan && !(await ShowProgressHud.during(canPay(entry)))) return false;
  if (!(await ensurePermissions())) return false;
  const { room, jumpSource, sourceParam, requestTime = -1 } = entry;
  const actionToken = isMan ? undefined : entry.actionToken;
  return joinPrivateRoom({ room, jumpSource, requestTime, sourceParam, actionToken });
}

/** A woman pays nothing, and is only asked whether she wants to be on the mic. */
async function request({ room, jumpSource, sourceParam }: Entry): Promise<boolean> {
  if (!(await isWilling(room)) || !(await ensurePermissions())) return false;
  void sendRequestToJoinRoomPrivateCtrlMsg(room, jumpSource, sourceParam);
  return true;
}

const ensurePermissions = async () =>
  (await permissionUtil.checkPublishPermission()) || refuse('未开启相机和麦克风权限，无法申请专属私密约会');

/** Asked first, as the camera opens once the host agrees, and the user may only have tapped on a portrait. */
async function isWilling({ kind }: RoomInfo): Promise<boolean> {
  const title = `这是${kind.title}，要申请上麦吗？`;
  const content = `上麦后对方能${kind.hasPictures ? '看到' : '听到'}你`;
  return !!(await showConfirmDialog({ title, content, confirmText: '申请上麦' }));
}

async function enterAsAdministrator({ room, jumpSource }: Entry): Promise<boolean> {
  await wearDecorations();
  return openPrivateRoom(room, 'audience', jumpSource);
}

/** A man is shown the price before he asks for the mic. */
async function apply({ room, jumpSource, sourceParam = '' }: Entry): Promise<boolean> {
  const config = DorvZTConfigManager.instance;
  const asked = Promise.all([
    config.isUseNewTurnPrivate ? countFreeDates() : 0,
    isVideo(room) ? roomAction.doGetLinkCardCount(LinkCardType.private) : 0,
    isVideo(room) ? PrivateVipManager.instance.freeMinutesWith(room.creatorId) : 0,
    config.queryPrivateRoomJoinLiveConfig(), // the application shows the prices
  ]);
  const [freePrivateTimes = 0, linkCardCount = 0, freeMinutes = 0] = await ShowProgressHud.during(asked);
  const application = { room, jumpSource, sourceParam, freePrivateTimes, linkCardCount, freeMinutes };
  const { showApplication } = await import('./application_to_private_toast');
  return (await showApplication(application)) ?? false;
}

async function countFreeDates(): Promise<number | undefined> {
  const answer = await datingAction.fetchSurplusCountData();
  return answer.read(({ num }) => int(0).read(num ?? 0));
}

/** Whether the user has a minute on the mic: by a membership with the host, a card, a free first minute, or diamonds. */
async function canPay({ room, convertPrivate }: Entry): Promise<boolean> {
  const prices = await DorvZTConfigManager.instance.queryPrivateRoomJoinLiveConfig();
  const isEnough = (balance = 0) => !!prices && balance >= prices.minuteOf(room.kind);
  if (isEnough(payAdapter.balance?.diamond.num)) return true;
  const isFree = prices && (await hasFreeMinute(room, prices));
  if (isFree) return true;
  const diamonds = (await payAdapter.getMyBalance())?.diamond.num;
  if (isEnough(diamonds)) return true;
  if (diamonds === undefined || isFree === undefined) {
    toastNoAnswer();
    return false;
  }
  if (convertPrivate) return refuse(`钻石余额不足，无法进入专属${isVideo(room) ? '相亲' : '语音'}直播间`);
  showInsufficientMoney(diamonds, () => void nav.push('/personal/diamond'));
  return false;
}

/** Undefined if the server doesn't answer. */
async function hasFreeMinute(room: RoomInfo, prices: PrivateRoomJoinLiveConfig): Promise<boolean | undefined> {
  if (!isVideo(room)) return prices.privateVoiceRoomFirstMinuteFree !== 0;
  const free = await freeMinutesOf(room.creatorId);
  return free && free !== 'none';
}

const isVideo = ({ kind }: RoomInfo) => kind.hasPictures;
