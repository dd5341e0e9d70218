import { ScrollView, View } from 'react-native';
import { Controller, useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Input } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import {
  CtrlContent,
  QvLikeMessage,
  QvPrivateCtrlMessagePersistedCounted,
  QvRoomCtrlMessage,
} from '#/control/message/contents';
import { PrivateMessageCtrlType, RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { Inbox, type ReceivedMessages } from '#/control/message/inbox';
import type { CornerChatRoomMessage } from '#/control/message/messages';
import { send, sendRoomChatTextMessage, sendRoomCtrlMessage } from '#/control/message/sending';
import { connSDKLogin, initConnsdk } from '#/control/sdk/conn_sdk';
import { disconnectRcSdk, initRcSdk, setRcUser } from '#/control/sdk/sdk_adapter';
import { RoomSendMessageController } from '#/features/room/room_send_message_controller';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import type { ImContent, ImMessage } from '#/platform/im/types';

const ROOM = '880001';
const PEOPLE: Record<string, number> = { 陈默: 100023, 苏念: 100021 };
const SLOTS: (keyof ReceivedMessages)[] = [
  'onPrivateChatMsgReceived',
  'onPrivateCtrlMsgReceived',
  'onPrivateUnsupportedMsgReceived',
  'onGroupChatMsgReceived',
  'onGroupCtrlMsgReceived',
  'onGroupUnsupportedMsgReceived',
  'onSystemChatMsgReceived',
  'onRoomChatMsgReceived',
  'onRoomCtrlMsgReceived',
];

/** Shows where messages go. Two windows (`?lab=messages&as=陈默`, `…&as=苏念`) send them to each other. */
export default function MessagesLab() {
  const s = useModel(() => new MessagesLabState());
  return (
    <View style={styles.page}>
      <Txt size={20} weight={600} color={colors.ink}>
        {s.name}
      </Txt>
      <View style={styles.calls}>
        {Object.entries(s.calls).map(([name, call]) => (
          <Tap key={name} sinks style={styles.call} onPress={() => void call()}>
            <Txt size={14} color={colors.accent}>
              {name}
            </Txt>
          </Tap>
        ))}
      </View>
      <View style={styles.bar}>
        <Input
          {...s.typing.inputProps}
          testID="room text"
          placeholder="对房间里的人说…"
          submitBehavior="submit"
          onSubmitEditing={() => void s.typing.handleLiveRoomChatMsgInputSubmitted(s.typing.text)}
        />
      </View>
      <ScrollView contentContainerStyle={styles.events}>
        {s.events.map(({ id, what, text }) => (
          <View key={id} style={styles.event}>
            <Txt size={12} weight={600} color={colors.accent}>
              {what}
            </Txt>
            <Txt size={14} color={colors.ink} testID="event">
              {text}
            </Txt>
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

class MessagesLabState extends Controller {
  readonly name = new URLSearchParams(globalThis.location?.search).get('as') ?? '陈默';
  readonly partner = new UserInfo({ id: PEOPLE[this.name === '陈默' ? '苏念' : '陈默'] });
  readonly typing = new RoomSendMessageController(new RoomInfo({ roomId: ROOM, roomType: 'ROOMCHAT' }), (text) =>
    sendRoomChatTextMessage(ROOM, new TextMessage(text)),
  );
  events: { id: number; what: string; text: string }[] = [];

  readonly calls: Record<string, () => unknown> = {
    私聊: () => this.say(new TextMessage('你好呀')),
    喜欢: () => this.say(new QvLikeMessage({ content: '我喜欢你', extra: '{}' })),
    征婚卡: () => this.say(new QvPrivateCtrlMessagePersistedCounted({ ctrl: PrivateMessageCtrlType.marriageCard })),
    不认识的消息: () => this.say(new QvPrivateCtrlMessagePersistedCounted({ ctrl: 99 })),
    房间控制: () =>
      sendRoomCtrlMessage(ROOM, new QvRoomCtrlMessage({ ctrl: RoomMessageCtrlType.joinChatRoom, target: ROOM })),
    断开: () => fetch(`${settings.server}/sandbox/fail`, { method: 'POST', body: '{"service":"im","action":"cut"}' }),
  };

  override onInit() {
    void this.#enter();
    this.typing.begin();
    this.atClose(() => void disconnectRcSdk(false));
    this.listen('global_float_msg_add', ({ type, user }) => this.tell('global_float_msg_add', `${type} ${user?.nick}`));
  }

  async #enter() {
    const request = { method: 'POST', body: JSON.stringify({ name: this.name }) };
    const { user } = await (await fetch(`${settings.server}/sandbox/login`, request)).json();
    Dadavav.instance.currentLogonUser = UserInfo.fromJson(user);
    const { slots } = Inbox;
    for (const slot of SLOTS)
      slots[slot] = ({ sender, rcMsg }: CornerChatRoomMessage) => this.tell(slot, `${sender.nick}: ${wordsOf(rcMsg)}`);
    slots.onPrivateMsgSent = slots.onRoomMsgSent = (id, status, code) => this.tell('sent', `${id} ${status} ${code}`);
    slots.logout = async (source) => this.tell('logout', source);
    slots.isInRoom = (room) => room === ROOM;
    slots.globalBroadcast = { runConfig: 'zq', isConnected: () => true, verifyResetRCConnect: () => true };
    await initRcSdk({});
    await setRcUser(Dadavav.instance.currentLogonUser);
    imClient.joinChatRoom(ROOM, 0);
    initConnsdk();
    connSDKLogin();
  }

  say = (content: ImContent) => send(1, this.partner.id, content);

  tell(what: string, text: string) {
    this.events = [{ id: this.events.length, what, text }, ...this.events];
    this.update();
  }
}

const wordsOf = ({ content, objectName }: ImMessage) =>
  content instanceof CtrlContent
    ? `${content.ctrl} ${content.extra} ${content.conversationDigest()}`
    : (content?.conversationDigest() ?? objectName);

const styles = sheet({
  page: { flex: 1, padding: 16, gap: 12, backgroundColor: colors.ground },
  calls: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  call: { paddingHorizontal: 12, paddingVertical: 8, borderRadius: 16, backgroundColor: colors.card },
  bar: { padding: 12, borderRadius: 16, backgroundColor: colors.card },
  events: { gap: 8, paddingBottom: 30 },
  event: { padding: 12, gap: 3, borderRadius: 16, backgroundColor: colors.card, boxShadow: shadows.card },
});
