import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { lookOf } from '#/components/kind_looks';
import { trackHallChatRoomCard, trackHallClickRoom, trackHallShowRoom } from '#/control/track/track_hall';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { Dadavav } from '#/model/dadavav';
import type { DatingTagModel } from '#/model/dating_hall';
import type { RoomInfo } from '#/model/room';
import { ActionTokenUtil } from '#/utils/action_token_util';
import { countedFace, faceOf, isSongRoom } from './card_rules';
import { KindTagWidget } from './card_tags';
import { HostRow } from './host_row';
import { ChartRoomLiveCard } from './karaoke_live_card';
import { PersonFace, SeatsFace } from './picture_face';
import { VoiceRoomLiveCard } from './voice_room_live_card';

/** Where a card stands, as the statistics call it. */
export type ListKey = 'hall' | 'hall_private' | 'seven' | 'chat_room_list' | 'new_chat_room_list';

interface LiveCardProps {
  roomInfo: RoomInfo;
  listKey: ListKey;
  /** The card's place in its list, from 0. */
  index: number;
  /** How the list is sorted. */
  tagModel?: DatingTagModel;
  /** The list has been scrolled to this card. */
  isInSight: boolean;
}

/** A running room of any kind, in lists with two columns. A tap leads into it. */
export function LiveCard(props: LiveCardProps) {
  const { roomInfo: room, index } = props;
  const enter = useWayIn(props);
  if (lookOf(room.roomType).card === 'karaoke')
    return (
      <Tap sinks role="button" onPress={enter} style={s.chat}>
        <ChartRoomLiveCard roomInfo={room} index={index} />
      </Tap>
    );
  return (
    <Tap sinks role="button" onPress={enter} style={s.card}>
      <View style={s.face}>
        <Face room={room} />
        <View style={s.tags}>
          <KindTagWidget room={room} />
          {room.isHotRoom === 1 && <Img src="images/hot_push_ing.png" width={79} height={20} />}
        </View>
      </View>
      {room.creator && <HostRow room={room} host={room.creator} />}
    </Tap>
  );
}

function Face({ room }: { room: RoomInfo }) {
  const { card } = lookOf(room.roomType);
  if (card === 'voice') return <VoiceRoomLiveCard roomInfo={room} />;
  return card === 'seats' ? <SeatsFace room={room} /> : <PersonFace room={room} />;
}

/** Milliseconds during which a second tap does nothing. */
const LOCKED = 1000;

/** Reports once that the user has seen the card. Returns what a tap on it does. */
function useWayIn({ roomInfo: room, listKey, index, tagModel, isInSight }: LiveCardProps) {
  const [token] = useState(() =>
    ActionTokenUtil.getRoomActionToken(listKey.endsWith('chat_room_list') ? 'chatroom_hall' : 'hall'),
  );
  const isShown = useShown() && isInSight;
  const isTold = useRef(false);
  const tappedAt = useRef(-LOCKED);
  const gender = Dadavav.instance.currentLogonUser?.gender;
  const about = {
    room_id: room.roomId,
    room_type: room.roomType,
    live_id: room.liveId,
    tab_key: listKey,
    position: index + 1,
    owner_uid: room.creatorId,
    show_uid: countedFace(room, gender)?.id ?? 0,
    number: Object.keys(room.linkUser ?? {}).length,
    sort_type: tagModel?.title ?? '',
    token: room.token,
  };

  useEffect(() => {
    if (!isShown || isTold.current) return;
    isTold.current = true;
    trackHallShowRoom({ ...about, new_action_token: token });
  });

  return async () => {
    const now = performance.now();
    if (now - tappedAt.current < LOCKED) return;
    tappedAt.current = now;
    const { gameType: game_type, kind } = room;
    const { room_id, position, owner_uid } = about;
    const clicked = {
      ...about,
      room_type: isSongRoom(room) ? 'SEVENFRIEND_SONG' : room.roomType,
      show_uid: faceOf(room, gender).person?.id ?? 0,
    };
    await jumpToRoom(room, 'hall', { token });
    trackHallClickRoom(clicked);
    if (kind.isKaraoke) trackHallChatRoomCard({ room_id, game_type, position, owner_uid });
  };
}

const s = sheet({
  card: { borderRadius: 16, backgroundColor: colors.card, boxShadow: shadows.card },
  chat: { borderRadius: 16, overflow: 'hidden' },
  face: { aspectRatio: 1, borderTopLeftRadius: 12, borderTopRightRadius: 12, overflow: 'hidden' },
  tags: { position: 'absolute', left: 8, top: 8, gap: 5, alignItems: 'flex-start' },
});
