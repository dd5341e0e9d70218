import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import { Gender } from '#/model/gender';
import type { RoomInfo } from '#/model/room';
import { maxLength } from '#/utils/common_util';

const GROUNDS = ['yellow', 'blue', 'red', 'fan'];

interface ChartRoomLiveCardProps {
  roomInfo: RoomInfo;
  /** Its place in the list chooses the ground. */
  index: number;
}

/** A chat room: who is there, and what they talk about or sing. */
export function ChartRoomLiveCard({ roomInfo: room, index }: ChartRoomLiveCardProps) {
  const { gameType, sing, singer, topic, audience } = room;
  const [startDelay] = useState(() => 100 * (1 + Math.floor(Math.random() * 9)));
  const isChat = gameType === 'chat';
  const song = isChat ? '' : sing;
  const count = Number(audience?.num ?? 0);
  return (
    <View style={s.card}>
      <Img src={`images/chat_open_room_${GROUNDS[index % 4]}.png`} fit="fill" style={StyleSheet.absoluteFill} />
      <View style={s.top}>
        <Host room={room} />
        <Img src={`images/chat_open_room_${isChat ? 'chat' : 'ktv'}.png`} width={42} height={20} />
      </View>
      <View style={s.line}>
        <Txt size={12} color={GREY}>
          {song ? '正在唱' : '聊话题'}
        </Txt>
        <Svga
          src={`images/chat_open_room_${song ? 'fluctuate' : 'chat'}.svga`}
          startDelay={startDelay}
          style={s.movie}
        />
      </View>
      <View style={s.title}>
        <Txt size={14} weight={500} color={colors.ink} lines={song ? 1 : 2}>
          {song ? maxLength(song, 9) : maxLength(topic, 15)}
        </Txt>
        {!!song && !!singer && (
          <Txt size={12} color={GREY} lines={1}>
            {maxLength(`- ${singer}`, 9)}
          </Txt>
        )}
      </View>
      <View style={s.line}>
        <Img src="images/chat_room_list_man_icon.png" width={16} height={16} />
        <Txt size={14} color={GREY}>
          {count > 99 ? '99+' : count}
        </Txt>
      </View>
    </View>
  );
}

/** The person whom the server chose for the card, or else the host. */
function Host({ room: { showUser, creator } }: { room: RoomInfo }) {
  const { portrait, gender } = (showUser?.portrait ? showUser : creator) ?? {};
  const isWoman = gender === Gender.female;
  return (
    <View>
      <Img src={portrait} width={59} height={59} radius={29.5} placeholder="images/avatar_default.png" style={s.ring} />
      <View style={[s.sex, { backgroundColor: isWoman ? colors.woman : colors.man }]}>
        <Img src={`images/chart_list_${isWoman ? 'woman' : 'man'}.png`} width={10} height={10} />
      </View>
    </View>
  );
}

const GREY = colors.faint;

const s = sheet({
  card: { height: 199, padding: 14, paddingBottom: 12, justifyContent: 'space-between' },
  top: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  movie: { width: 12, height: 12 },
  title: { height: 40, gap: 2 },
  ring: { borderWidth: 2, borderColor: colors.dim },
  sex: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 16,
    height: 16,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: colors.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
