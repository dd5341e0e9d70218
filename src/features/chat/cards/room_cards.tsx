/*
 * Draws invitations into a room, which share `RoomInvitation` for their looks, their texts and the
 * report of a tap. They differ in what they hand to `jumpToRoom`: `RoomCard` passes on the room of
 * the message as it stands, while the cards made by `sharedWith` build a new `RoomInfo` from four
 * fields and show a toast if one of them is missing.
 */
import { StyleSheet, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ImMessageChatRoomShared, ImMessagePlayRoomShared, ImMessageRoomCard } from '../messages';
import type { RowProps } from '../rows';
import { Card } from './card';

/**
 * Headline, second line and label of the button. The card takes them apart by position, so the
 * order matters.
 */
type Invitation = readonly [words: string, more: string, button: string];

/** By kind of room, and what is played there. */
const INVITATIONS: ReadonlyMap<string, Invitation> = new Map([
  ['LIVE', ['我正在相亲呢', '过来给我捧场啊', '去捧场']],
  ['PRIVATE', ['我正在专属相亲', '过来一起聊聊', '去聊聊']],
  ['SEVENROOM', ['我正在跟大家玩游戏呢', '过来一起玩啊', '去玩玩']],
  ['SEVENFRIEND', ['我正在跟朋友聊天', '进来一起玩呗', '去玩玩']],
  ['ANGEL', ['我正在竞选天使', '过来捧个场呗', '去捧场']],
  ['PRIVATEVOICE', ['我正在专属聊天', '过来一起聊聊', '去聊聊']],
  ['ROOMPLAY', ['我正在拍卖交朋友', '过来捧个场呗', '去捧场']],
  ['ROOMCHAT chat', ['我正在唠嗑', '过来和我一起聊天呗', '去聊天']],
  ['ROOMCHAT ktv', ['我正在唱歌', '过来听我唱歌呗', '去听歌']],
  ['ROOMCHAT', ['我正在唱歌聊天', '你也一起来玩玩呀～', '去聊天']],
]);
/**
 * Serves kinds of room that the table doesn't know, and messages without a room. It differs from
 * the plain `ROOMCHAT` entry only in the button.
 */
const OTHERWISE: Invitation = ['我正在唱歌聊天', '你也一起来玩玩呀～', '去玩玩'];

function invitationTo({ roomType = '', gameType = '' }: Partial<RoomInfo> = {}): Invitation {
  // The most exact key goes first. `ROOMCHAT` with `ktv` finds its own entry, and with an unlisted
  // game it falls back to `ROOMCHAT`. `LIVE` without a game first looks for 'LIVE ' with a
  // trailing space, misses, and is found by the second lookup.
  return INVITATIONS.get(`${roomType} ${gameType}`) ?? INVITATIONS.get(roomType) ?? OTHERWISE;
}

interface SharedProps {
  user?: UserInfo;
  roomInfo?: RoomInfo;
  isMine?: boolean;
  onTap?: () => void;
}

/** An invitation into a room. */
function RoomInvitation({ user, roomInfo, isMine, onTap }: SharedProps) {
  const [words, more, button] = invitationTo(roomInfo);
  // Used only together with `onTap`, so a card that leads nowhere can't be pressed and reports
  // nothing. The report doesn't look at the outcome: a tap that ends in the toast about missing
  // room data counts, too.
  const tap = () => {
    onTap?.();
    maidianApi.upload('vas_shareroom_card', 'click', {});
  };
  return (
    <Card isMine={isMine} onPress={onTap && tap}>
      <Img src="images/im_share_bg.png" style={StyleSheet.absoluteFill} />
      <View style={s.content}>
        <View style={s.portrait}>
          <Img src={user?.portrait} width={60} height={60} radius={30} placeholder="images/avatar_default.png" />
        </View>
        <Txt size={18} weight={600} color={colors.white}>
          {words}
        </Txt>
        <Txt size={12} color={colors.white}>
          {more}
        </Txt>
        <View style={s.button}>
          <Txt size={14} weight={600} color={colors.accent}>
            {button}
          </Txt>
        </View>
      </View>
    </Card>
  );
}

export const RoomCard = ({ row: { sender, roomInfo }, isMine }: RowProps<ImMessageRoomCard>) => (
  <RoomInvitation
    user={sender}
    roomInfo={roomInfo}
    isMine={isMine}
    onTap={() => void jumpToRoom(roomInfo, 'blindgroup')}
  />
);

/** Only the ids of the room are read from the message. */
const sharedWith =
  (jumpSource: string) =>
  ({ row: { sender, roomInfo }, isMine }: RowProps<ImMessageChatRoomShared | ImMessagePlayRoomShared>) => {
    const enter = () => {
      const { roomId, liveId, roomType, gameType } = roomInfo;
      // Checked on the tap and not while drawing, so an incomplete invitation still appears in the
      // chat. An id of 0 or an empty text counts as missing.
      if (!roomId || !liveId || !roomType || !gameType) return showToastWidget('房间信息不存在');
      void jumpToRoom(new RoomInfo({ roomId, liveId, roomType, gameType }), jumpSource);
    };
    return <RoomInvitation user={sender} roomInfo={roomInfo} isMine={isMine} onTap={enter} />;
  };

/**
 * Made once, when the module loads. A component made during a drawing would be a new type each
 * time, and React would mount the card anew.
 */
export const ChatRoomShared = sharedWith('chatSharedRoom');
export const PlayRoomShared = sharedWith('auctionSharedRoom');

const s = sheet({
  content: { alignItems: 'center', gap: 4, paddingTop: 18, paddingBottom: 16 },
  portrait: { marginBottom: 6, borderRadius: 32, borderWidth: 2, borderColor: colors.white },
  button: {
    height: 32,
    marginTop: 8,
    paddingHorizontal: 24,
    borderRadius: 16,
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
});
