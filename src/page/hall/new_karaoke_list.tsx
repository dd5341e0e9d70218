/*
 * Puts the list of chat rooms under a header whose button leads to the user's own room or to
 * creating one. The two props are first reduced to a single room or undefined, and the button and
 * the list both get that same value.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { CommonHeaderWidget } from '#/components/common_header';
import { trackHallChatRoomPage } from '#/control/track/track_hall';
import type { RoomInfo } from '#/model/room';
import { ChartRoomListWidget } from './karaoke_list';
import { OwnChatRoom } from './own_karaoke_room';

interface NewChatRoomListProps {
  exisChatRoom: boolean;
  /** The user's own chat room, if `exisChatRoom`. */
  roominfo?: RoomInfo;
}

/** The hall's chat rooms on a page of their own. */
export default function NewChatRoomListWidget({ exisChatRoom, roominfo }: NewChatRoomListProps) {
  // `exisChatRoom` decides: a `roominfo` that comes with false is dropped, and true without a
  // `roominfo` also gives undefined, so the button then offers to create a room.
  const own = exisChatRoom ? roominfo : undefined;
  // The empty list makes this one report per mounting. React takes what the arrow returns as the
  // cleanup, so the tracker must return nothing or a function.
  useEffect(() => trackHallChatRoomPage(), []);
  return (
    <View style={s.page}>
      <CommonHeaderWidget
        title="聊天室"
        action={
          <View style={s.own}>
            <OwnChatRoom room={own} />
          </View>
        }
      />
      <ChartRoomListWidget myRoomInfo={own} listKey="new_chat_room_list" />
    </View>
  );
}

const s = sheet({ page: { flex: 1, backgroundColor: colors.ground }, own: { marginRight: 12 } });
