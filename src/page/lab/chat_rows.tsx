import { useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import type { Json } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import { QvArticleMessage, QvLikeMessage, QvVoiceMessage } from '#/control/message/contents';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { PendingSendVoiceMsgEntity } from '#/db/entities';
import { ChatController } from '#/features/chat/chat_controller';
import { compositeImMsgFromPrivateMsg, localMessage } from '#/features/chat/compose';
import { MessageRow } from '#/features/chat/message_row';
import * as rows from '#/features/chat/messages';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { ImageMessage } from '#/platform/im/contents';
import type { ImContent } from '#/platform/im/types';

const WOMAN = 100021;
const MAN = 100023;
const picture = `${settings.server}/sandbox/scene/supervision`;
const gift = JSON.stringify({ id: 1, name: '玫瑰', price: 10, icon: `${settings.server}/sandbox/icon/rose.png` });
const room = { room_id: '880001', live_id: '1', room_type: 'ROOMCHAT', game_type: '' };
const question = {
  id: 3,
  text: '约会更想去哪里？',
  answers: [
    { id: 1, text: '看电影' },
    { id: 2, text: '爬山' },
  ],
  owner_question: 1,
  creator_id: WOMAN,
};

const said: Record<string, [name: string, content: ImContent]> = {
  招呼: ['QV:LikeMsg', new QvLikeMessage({ content: '你好，很高兴认识你', extra: '{"packet_flag":1}' })],
  图片: ['RC:ImgMsg', Object.assign(new ImageMessage(), { imageUri: picture })],
  语音: ['QV:VoiceMsg', new QvVoiceMessage({ remoteUrl: `${settings.server}/audios/applaud.mp3`, duration: 3000 })],
  文章: ['QV:ArticleMsg', new QvArticleMessage({ title: '如何开口说第一句话', digest: '五个小建议', splash: picture })],
};

/** By kind, what it tells. */
const told: Partial<Record<Kind, Json>> = {
  [Kind.sendGift]: { gift, gift_count: 1 },
  [Kind.sendFreeGift]: { gift },
  [Kind.messagePacketReceived]: { count: 50, more_count: 2, more_gold: 100 },
  [Kind.messagePacketOverdue]: { tips: '你没有及时回复，红包已退回', overdue_time: 1 },
  [Kind.privateChatBlackBoxInformation]: {
    tips: '谨防诈骗，不要转账。',
    jump_text: '查看详情',
    jump_text_hex_color: '#FD2D55',
  },
  [Kind.privateChatTipMessage]: { tips: '快送她一个礼物吧' },
  [Kind.chatMakeFriends]: { rich_content: '今日交友任务已完成 1/3', msg_type: 1 },
  [Kind.unifyTips]: {
    sendData: [{ insert: '我邀请了对方回关我', attributes: { type: 'text', fontSize: 12, fontColor: '#AAAAAA' } }],
    receivedData: [
      { insert: '邀请你也关注我，', attributes: { type: 'text', fontSize: 12, fontColor: '#AAAAAA' } },
      {
        insert: '回关',
        attributes: { type: 'text', fontSize: 12, fontColor: '#576B95', event: 'prite_msg_follow' },
      },
    ],
  },
  [Kind.guestCard]: {
    ...{ id: 100022, nick: '林小鹿', age: 25, gender: 1, location: '浙江·杭州' },
    portrait: `${settings.server}/sandbox/portrait/100022.png`,
  },
  [Kind.friendActionMessage]: { is_apply: 1 },
  [Kind.marriageCard]: { chat_introduce: '想找一个爱笑的人', first_pic: picture },
  [Kind.intimacyUpgrade]: { level: 2 },
  [Kind.applicationWechat]: { a: 1 },
  [Kind.partialCopy]: { copy_content: 'su_nian', full_content: '我的微信号是 su_nian' },
  [Kind.activeMedal]: { medal: JSON.stringify({ medal_name: '甜蜜', medal_img: picture }) },
  [Kind.tasteQuestionCard]: { taste_question_card_model: JSON.stringify(question) },
  [Kind.labourDayed]: { type: 2, title: '牵手成功', describe: '一起过节', link: '', cover: picture },
  [Kind.deleteCloseFriend]: { content: '我和你解除了密友关系，我们有机会再续前缘吧！' },
  [Kind.dynamicTips]: {},
  [Kind.companyRoomVideoCallRecord]: { status: 1, duration: 65 },
  [Kind.inviteJoinGroup]: { inviter_msg: '快关注我吧' },
  [Kind.shareGroup]: { gid: 3001, gname: '西湖边的单身朋友', host_invited: true },
  [Kind.playRoomShared]: { ...room, room_type: 'ROOMPLAY', game_type: 'auction' },
  [Kind.chatRoomShared]: room,
  [Kind.h5Share]: { title: '一起来玩啊', desc: '签到七天，领走一束玫瑰', h5_url: settings.server, picture },
  [Kind.loveShared]: { target_id: WOMAN },
};

/** Every kind of row, from the other and from the user himself. */
export function ChatRows() {
  const me = Dadavav.instance.currentLogonUser as UserInfo;
  const [other, setOther] = useState<UserInfo>();
  useEffect(
    () => void UserCacheManager.instance.loadUserInfo(me.gender === Gender.male ? WOMAN : MAN).then(setOther),
    [me],
  );
  return other ? <Rows me={me} other={other} /> : null;
}

function Rows({ me, other }: { me: UserInfo; other: UserInfo }) {
  const chat = useModel(() => new ChatController({ kind: 'full', user: other }));
  const [shown, show] = useState<rows.ImMessageRow[]>([]);
  useEffect(() => void compose(chat, [other, me]).then(show), [chat, other, me]);
  return (
    <ScrollView style={s.page} contentContainerStyle={s.content}>
      {shown.map((row, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they never change places
        <View key={at}>
          <Txt size={10} color={colors.faint} style={s.kind}>
            {row.type}
          </Txt>
          <MessageRow row={row} chat={chat} />
        </View>
      ))}
    </ScrollView>
  );
}

async function compose(chat: ChatController, senders: UserInfo[]): Promise<rows.ImMessageRow[]> {
  const messageOf = (sender: UserInfo, objectName = 'QV:PrivateCtrlMsgPC', content?: ImContent) => ({
    ...localMessage(chat, '你好呀，周末有空吗？', 30),
    ...{ objectName, senderUserId: String(sender.id) },
    ...(content && { content }),
  });
  const coming = [
    ...senders.map((sender) => new rows.ImMessageText({ sender, rcMsg: messageOf(sender, 'RC:TxtMsg') })),
    ...Object.values(said).flatMap(([objectName, content]) =>
      senders.map((sender) => {
        const rcMsg = messageOf(sender, objectName, content);
        if (content instanceof ImageMessage) return new rows.ImMessageImage({ sender, rcMsg });
        if (content instanceof QvVoiceMessage) return new rows.ImMessageVoice({ sender, rcMsg });
        if (content instanceof QvArticleMessage) return new rows.ImMessageArticle({ sender, rcMsg });
        return new rows.ImMessageText({ sender, rcMsg });
      }),
    ),
    ...Object.entries(told).flatMap(([kind, extra]) =>
      senders.map((sender) => {
        const rcMsg = messageOf(sender);
        const target = chat.targetId;
        const about = { type: 'ctrl', sender, sentTime: rcMsg.sentTime, rcMsg, target } as const;
        return compositeImMsgFromPrivateMsg({ ...about, ctrlType: Number(kind), extra: JSON.stringify(extra) });
      }),
    ),
    ...senders.slice(0, 1).flatMap((sender) => {
      const of = { sender, rcMsg: messageOf(sender) };
      return [
        new rows.ImMessageTips({ ...of, content: '对方开启了新消息免打扰' }),
        new rows.ImMessageSafeWarning(of),
        new rows.ImMessageUploadAvatarTips(of),
        new rows.ImMessageUnsupported(of),
        new rows.ImMessagePendingToSendVoice({
          ...of,
          sender: senders[1] ?? sender,
          pendingEntity: new PendingSendVoiceMsgEntity({ duration: 59_000 }),
        }),
      ];
    }),
  ];
  return (await Promise.all(coming)).flatMap((row) => row ?? []);
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  content: { paddingVertical: 50 },
  kind: { marginLeft: 12, marginBottom: 2 },
});
