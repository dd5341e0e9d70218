import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { type ChatViewProps, inChatRoom } from '#/features/karaoke/in_karaoke';
import { SwitchIconWidget } from '#/features/karaoke/mode_menu';
import type { RoomViewProps } from '#/features/room/feature_views';
import { HostPill } from '#/features/room/frame/host_pill';
import { HeadButton, LeaveButton } from '#/features/room/frame/leave_button';
import { showRoomInfoCard } from '#/features/room_card/room_info_card';
import { showShareSheet } from '#/features/share/share_sheet';
import { maxLength } from '#/utils/common_util';

/** The owner, and the buttons to share, change and leave the room. */
export function Head({ room }: RoomViewProps) {
  const share = () => {
    showShareSheet({ type: 'room', room: room.roomInfo });
    TrackChatRoom.trackChatRoomShareBtnClick();
  };
  const leave = () => {
    room.closing.handleUserCloseRoom();
    TrackChatRoom.trackChatRoomCloseBtnClick();
  };
  return (
    <View style={s.head}>
      <HostInfo room={room} />
      <View style={s.gap} />
      <HeadButton guard="own" name="分享房间" icon="share-fat-fill" onPress={share} />
      <SwitchIcon room={room} />
      <LeaveButton room={room} name="退出房间" onPress={leave} />
    </View>
  );
}

const SwitchIcon = inChatRoom(SwitchIconWidget);

const HostInfo = inChatRoom(({ chat }) => {
  const { room } = chat;
  useRedraw(room);
  const { creator, creatorId, showId } = room.roomInfo;
  const open = () => {
    void showRoomInfoCard(room);
    TrackChatRoom.trackChatRoomInfoWallClick();
  };
  return (
    <HostPill
      room={room}
      title={`${maxLength(creator?.nick, 4)}的房间`}
      about={showId || creatorId}
      maxWidth={225}
      onPress={open}
    >
      <FollowButton chat={chat} />
    </HostPill>
  );
});

function FollowButton({ chat: { hostInfo } }: ChatViewProps) {
  useRedraw(hostInfo);
  if (hostInfo.attentionStatus !== false) return null;
  return (
    <Tap sinks role="button" hitSlop={6} onPress={hostInfo.handleAttentionBtnTap} style={s.follow}>
      <ActWords act={hostInfo.following} color={colors.accent}>
        <Txt size={12} weight={600} color={colors.accent}>
          关注
        </Txt>
      </ActWords>
    </Tap>
  );
}

/** In design units, below the status bar. */
export const HEAD_HEIGHT = 40;
/** Keeps the head's place free in the column: the head itself lies over the menus. */
export const HeadRoom = () => <View style={s.room} />;

const s = {
  ...sheet({
    gap: { flex: 1 },
    follow: {
      height: 24,
      paddingHorizontal: 9,
      borderRadius: 12,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.card,
    },
  }),
  room: { height: screen.top + w(HEAD_HEIGHT) },
  head: {
    height: screen.top + w(HEAD_HEIGHT),
    paddingTop: screen.top + w(4),
    paddingHorizontal: w(8),
    flexDirection: 'row',
    alignItems: 'center',
    gap: w(8),
  } as const,
};
