/*
 * Draws the panel with the ways out of an auction's room and carries out the chosen one. The
 * creator can leave the room open or close it; other users can leave the room and, if they have
 * one, just their seat. A tap closes the panel and then runs the way inside the room's own leaving
 * act, so the functions below get only the room and must not count on the panel still being there.
 */
import { Pressable, View } from 'react-native';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { nav, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { RoomController } from '#/features/room/room_controller';
import { HOME } from '#/features/room/room_pages';
import { Dadavav } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The ways out of a wish auction, in a panel at the upper edge of its page. */
export const showPlayRoomClose = (room: RoomController) =>
  void nav.pushView(<PlayRoomCloseWidget room={room} />, { transparent: true, transition: 'none' });

function PlayRoomCloseWidget({ room }: { room: RoomController }) {
  const route = useRoute();
  const me = Dadavav.instance.currentLogonUser?.id;
  // Without a logged-on user, me is undefined and would equal the id of a missing creator. The
  // check of me first keeps such a user from getting the owner's ways.
  const isCreator = !!me && room.roomInfo.creator?.id === me;
  // Builds one button. The picture is the middle of a file name: 'leave_seat' becomes
  // images/play_room_leave_seat.png.
  const way = (name: string, picture: string, go: (room: RoomController) => unknown) => (
    <Tap
      sinks
      guard
      role="button"
      onPress={() => {
        // Closed before the work starts, so that the panel doesn't stay over the room while the
        // way waits for the mic or for the room to be left.
        route.close();
        void room.closing.leaving.run(() => go(room));
      }}
      style={s.way}
    >
      <Img src={`images/play_room_${picture}.png`} width={56} height={56} style={s.clear} />
      <Txt size={14} color={colors.white}>
        {name}
      </Txt>
    </Tap>
  );
  return (
    <View style={s.page}>
      <Gradient
        direction="down"
        colors={[colors.dusk, colors.dusk, `${colors.dusk}00`]}
        style={[s.panel, BELOW_STATUS_BAR]}
      >
        <Tap aria-label="收起" hitSlop={7} onPress={() => route.close()} style={s.more}>
          <Img src="images/play_room_close_more.png" width={30} height={30} style={s.clear} />
        </Tap>
        <View style={s.ways}>
          {isCreator && way('离开房间', 'leave_room', leaveOwnRoom)}
          {isCreator && way('关闭房间', 'close_room', closeOwnRoom)}
          {!isCreator && room.auction?.checkUserHasSeat(me) && way('离开座位', 'leave_seat', leaveSeat)}
          {!isCreator && way('退出房间', 'close_room', leaveRoom)}
        </View>
      </Gradient>
      <Pressable aria-label="收起" tabIndex={-1} onPress={() => route.close()} style={s.rest} />
    </View>
  );
}

/** The owner leaves, and the room stays open. */
async function leaveOwnRoom(room: RoomController) {
  // The steps below keep their order: the pages are popped only after leaveSoon has finished, and
  // the refresh is announced last. If leaveSoon fails, neither happens.
  Logger.info(`on host close room btn tap, room: ${room.roomInfo.roomId}`);
  await room.leaveSoon({ needCloseRoom: false });
  nav.popUntil(HOME);
  emiter.emit('live_dating.refresh_data');
}

/**
 * The button depends on who created the room, but closing also asks for the role: a creator who
 * isn't 'host' at the moment gets no effect from the tap. During a round a toast asks to end it
 * first, and the room stays open.
 */
function closeOwnRoom(room: RoomController) {
  if (room.role !== 'host') return;
  if (room.auction?.hasRound) return showToastWidget('请先结束本轮游戏再结束直播哟');
  return room.closing.handleHostCloseRoom();
}

/** Also a seat whose user isn't on the mic. */
async function leaveSeat(room: RoomController) {
  // The mic is given up before the auction's own step. If this fails, that step is skipped, and
  // leaveRoom doesn't get to leaving the room either.
  await room.mic.handleGuestOffLive();
  room.auctionMic?.handleLeaveRoomOffLive();
}

/**
 * Offered to viewers without a seat too, so leaveSeat also runs for users who have none.
 */
async function leaveRoom(room: RoomController) {
  await leaveSeat(room);
  await room.exits.handleAudienceLeaveRoom();
}

/**
 * Worked out once, as the module loads; a later change of screen.top doesn't reach the panel.
 */
const BELOW_STATUS_BAR = { paddingTop: screen.top + w(2) };
const s = sheet({
  page: { flex: 1 },
  panel: { paddingBottom: 110 },
  more: { alignSelf: 'flex-end', marginRight: 7 },
  ways: { marginTop: 14, flexDirection: 'row', justifyContent: 'center', gap: 64 },
  way: { alignItems: 'center', gap: 8 },
  rest: { flex: 1, cursor: 'auto' },
  clear: { backgroundColor: 'transparent' },
});
