import { imAction } from '#/api/im_action';
import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { Inbox } from '#/control/message/inbox';
import { receiveMessage } from '#/control/message/receive';
import { forgetFailedMessages, handleResendMsg, hearSent } from '#/control/message/resending';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus, type ImListener } from '#/platform/im/types';
import { encrypt } from '#/utils/encrypt';
import { showToastWidget } from '#/utils/toast/toast_util';

/** `status`: 0 joined or left, 1 failed. */
type ChatRoomListener = (roomId: string, status: number) => void;

/** Called for events of the message service's chat rooms, and when it has connected. */
interface SdkSlots {
  onRoomJoined: ChatRoomListener;
  onRoomQuit: ChatRoomListener;
  onCornerChatRoomJoined: ChatRoomListener;
  /** For the room of the server's broadcasts. */
  onSysMsgRoomJoined: ChatRoomListener;
  /** The id of that room. Its events only go to the slot above. */
  sysMsgRoomId(): string | undefined;

  // After connecting. The first two enter the chat rooms that couldn't be entered without a connection.
  rejoinPendingRCRoom(): void;
  rejoinPendingCornerChatRoom(): void;
  connectGlobalBroadCast(): void;
  /** At logout. */
  disconnectGlobalBroadCast(): void;
  /** Creates the controller of the conversations, which are about to arrive. */
  provideMessageController(): void;
}

/** Connects the app to the message service. Other parts of the app fill the slots at the start. */
export const SdkAdapter = {
  slots: {} as Partial<SdkSlots>,
};

/** Starts the message service with its `config`. Returns 0, or -1 after a failure. */
export async function initRcSdk(config: Json): Promise<number> {
  try {
    await imClient.init(settings.im.appKey, config);
    if (hostPlatform() === 'ios') await new MethodChannel('morva.channel.im').invoke('registerCustomMessageMethodName');
    return 0;
  } catch (error) {
    Logger.error(`init rc sdk failed with ${error}`);
    return -1;
  }
}

/** Starts connecting the user to the message service. False if that isn't possible. */
export async function setRcUser({ id, nick, rcToken }: UserInfo): Promise<boolean> {
  Logger.info(`set rc user name: ${nick}, id: ${id}`);
  try {
    const token = encrypt.getRcToken(rcToken);
    if (!token) {
      logInAgain('融云Token为空，请重新登录');
      return false;
    }
    SdkAdapter.slots.provideMessageController?.();
    imClient.setListener(listener);
    void connect(token, `${id}`);
    return true;
  } catch (error) {
    Logger.info(`connect rc failed with ${error}`);
    return false;
  }
}

async function connect(token: string, userId: string) {
  const code = await imClient.connect(token, userId);
  if (code === 0) return Logger.info('connect rc succeed with code: 0');
  Logger.warning(`connect rc failed with code: ${code}`);
  if (PASSING.includes(code)) return;
  const reason = REFUSALS[code];
  if (reason) logInAgain(reason);
  else showToastWidget(`连接融云服务器出现错误：${code}`, { duration: 3000 });
}

/** Codes after which the service connects again by itself. */
const PASSING = [30001, 30002, 30010, 31006, 32061, 34001];

/** Codes after which the user has to log in again. */
const REFUSALS: Record<number, string> = {
  31002: '融云AppKey不正确',
  31004: '融云登录身份信息已过期，请重新登录',
  31005: '融云AppKey和Token不匹配',
  31007: 'ApplicationId与融云后台注册信息不一致',
  31008: '融云AppKey被封禁或已删除',
  31009: '融云用户被封禁或已删除',
  31010: '该账号已在其他设备上登录',
  31011: '融云用户被封禁或已删除',
  31023: '该账号已在其他设备上登录',
};

function logInAgain(reason: string) {
  showToastWidget(reason, { duration: 3000 });
  void Inbox.slots.logout?.('session');
}

/** Sets the sender's name and portrait for messages that carry none. */
export async function updateRcUserInfo({ id, nick: name, portrait }: UserInfo) {
  await imClient.setCurrentUserInfo({ userId: String(id), name, portrait });
}

/** `keepPush`: the user stays logged in and gets pushes. */
export async function disconnectRcSdk(keepPush: boolean): Promise<boolean> {
  try {
    SdkAdapter.slots.disconnectGlobalBroadCast?.();
    if (!keepPush) forgetFailedMessages();
    await imClient.disconnect(keepPush);
    return true;
  } catch (error) {
    Logger.error(`disconnect rc sdk failed with ${error}`);
    return false;
  }
}

/** After so many timeouts in a row, the server is told. */
const MOST_TIMEOUTS = 5;
let timeouts = 0;

/** Drops events that come while no user is logged in. */
function forUser(what: string, hear: () => unknown) {
  if (Dadavav.instance.currentLogonUser) hear();
  else Logger.info(`${what} when current login user is null`);
}

const listener: ImListener = {
  onMessageReceived: (message, left, hasPackage, offline) =>
    forUser('received rc msg', () => {
      const { conversationType, objectName, originContentMap, messageUId } = message;
      const isInCrowd = conversationType === 4; // the messages of rooms would fill the log
      if (!isInCrowd)
        Logger.info(
          `on rc msg received: ${objectName}, left: ${left}, hasPackage: ${hasPackage}, offline: ${offline}, ` +
            `msg.uid: ${messageUId}`,
        );
      message.content ??= decodeCustomMessageContent(objectName, originContentMap);
      void receiveMessage(message, left, hasPackage, offline);
    }),

  onMessageSent: (id, status, code) => forUser('sent rc msg', () => hearSent(id, status, code)),

  onChatRoomJoined: (roomId, status) =>
    forUser(`joined chat room: ${roomId} with status: ${status},`, () => {
      Logger.info(`on rc join chat room id: ${roomId}, status: ${status}`);
      const { slots } = SdkAdapter;
      if (roomId === slots.sysMsgRoomId?.()) return slots.onSysMsgRoomJoined?.(roomId, status);
      slots.onRoomJoined?.(roomId, status);
      slots.onCornerChatRoomJoined?.(roomId, status);
    }),

  onChatRoomQuit: (roomId, status) =>
    forUser(`quit chat room: ${roomId} with status: ${status},`, () => {
      Logger.info(`on rc quit chat room id: ${roomId}, status: ${status}`);
      const { slots } = SdkAdapter;
      if (roomId !== slots.sysMsgRoomId?.()) slots.onRoomQuit?.(roomId, status);
    }),

  onReadReceipt: (receipt) =>
    forUser('received read receipt,', () => {
      const { tId, messageTime } = receipt;
      Logger.info(`on rc receive read receipt targetId: ${tId}, messageTime: ${messageTime}`);
      if (tId !== '0') Inbox.slots.onRCImReceiveReadReceipt?.(receipt);
    }),

  onConnectionStatus: (status) => {
    Logger.info(`rc connection status changed to ${status}`);
    statusHandlers[status]?.();
  },
};

const statusHandlers: Record<number, () => void> = {
  [ConnectionStatus.Connected]: connected,
  [ConnectionStatus.Kicked]: () => logInAgain('该账号已在其他设备上登录'),
  [ConnectionStatus.BadToken]: () => logInAgain('融云登录身份信息已过期，请重新登录'),
  [ConnectionStatus.Blocked]: () => logInAgain('融云用户被封禁或已删除'),
  [ConnectionStatus.TimedOut]: timedOut,
};

function connected() {
  timeouts = 0;
  const user = Dadavav.instance.currentLogonUser;
  if (!user) return;
  const { slots } = SdkAdapter;
  const { systemMessageRoomId } = UserConfigManager.instance.userConfigModel ?? {};
  const steps = [
    () => updateRcUserInfo(user),
    slots.rejoinPendingRCRoom,
    slots.rejoinPendingCornerChatRoom,
    handleResendMsg,
    systemMessageRoomId ? slots.connectGlobalBroadCast : undefined,
  ];
  for (const step of steps) {
    try {
      step?.();
    } catch (error) {
      Logger.error(`a step after connecting to rc failed with ${error}`);
    }
  }
}

/** Only after a timeout does the service not connect again by itself. */
function timedOut() {
  if (DorvZTConfigManager.instance.isUploadRcError && ++timeouts >= MOST_TIMEOUTS) {
    timeouts = 0;
    void imAction.upLoadRcError(7, -10000);
  }
  Logger.info('connect to rc timeout, try to re-connect rc manually');
  const user = Dadavav.instance.currentLogonUser;
  if (user) void setRcUser(user);
}
