import { bit, filled, getRoomActionToken, ownId, post, session, sid, when } from '#/api/request';
import { dateTimeText } from '#/utils/time_util';

/** What a message consists of, with the server's number for its check. */
const CHECK_TYPES = { text: 1, picture: 2, voice: 3 };

interface MessageContext {
  groupId?: number | null;
  innoMsgScene?: number;
  isCardFlag?: number;
  /** It comes with a like. */
  isLike?: boolean;
  liveId?: string | null;
  msgToken?: string;
  roomCreatorId?: number | null;
  roomId?: string | null;
  sayHelloScene?: number;
  sceneType?: number;
  toUserId?: number | null;
}

/** What the app's own server does for messages. They are sent through the message service. */
export const messageRequests = {
  /** Checks a message before it is sent. `content`: the text, or the address of the uploaded file. */
  doCheckMessage: (type: keyof typeof CHECK_TYPES, content: string, scene: string, context: MessageContext = {}) => {
    const { roomId, liveId } = context;
    return post('/api/user/message/check', {
      sid,
      session,
      from_uid: ownId,
      black_box: null,
      check_type: CHECK_TYPES[type],
      content,
      send_time: dateTimeText(),
      scene,
      scene_type: context.sceneType ?? 1,
      source: 'active',
      msg_type: type,
      like_flag: bit(context.isLike),
      red_flag: 0,
      inno_msg_scene: context.innoMsgScene ?? 0,
      card_flag: context.isCardFlag ?? 0,
      to_uid: positive(context.toUserId),
      group_id: positive(context.groupId),
      room_id: filled(roomId),
      action_token: when(roomId, getRoomActionToken(roomId)),
      live_id: filled(liveId),
      owner_uid: positive(context.roomCreatorId),
      msg_token: context.msgToken ?? '',
      say_hello_scene: context.sayHelloScene ?? 0,
    });
  },

  /** The answer's "timestamp" tells when to ask again. */
  doEnterMessagesType: () => post('/api/user/message/enter_message_type', { sid }),

  /** `gprs`: 1 if the app may know where the phone is. */
  fetchTargetUserPersonInfoData: (gprs: number, targetId: number) =>
    post('/api/user/message/other/info', { gprs, targetId }),

  /** Has the latest moment of a chat's partner sent into the chat. */
  doSendDynamicTips: (targetId?: number) => post('/api/user/message/send_latest_feed', { target_id: targetId }),
};

const positive = (id: number | null | undefined) => when((id ?? 0) > 0, id);
