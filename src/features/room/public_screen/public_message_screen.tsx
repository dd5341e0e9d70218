import { useDeferredValue, useEffect, useMemo, useRef } from 'react';
import { View } from 'react-native';
import { useController, useRedraw } from '#/base/controller';
import { sheet, w } from '#/base/screen';
import { drawnOnce } from '#/base/views/drawn_once';
import { LongScroll, type LongScrollHandle } from '#/base/views/long_scroll';
import { keyOfItem } from '#/base/views/row_track';
import type { LiveRoomMsgBase } from '#/model/live_room_msg';
import type { RoomInfo } from '#/model/room';
import { barBottom } from '../frame/bar_place';
import { RoomController } from '../room_controller';
import { useHasTip } from '../tip_turns';
import { LiveRoomActivityMessage } from './activity_card';
import { RowRoom } from './message_frame';
import { MessageItem } from './message_item';

/** Up to so many rows stand at the top of the list; with more, the newest stands at its bottom. */
const FEW = 10;

/** A room's messages, over the lower part of its page. They take the height that is left there. */
export function PublicMessageScreen({ roomInfo }: { roomInfo: RoomInfo }) {
  const room = useController(RoomController, roomInfo.roomId);
  return room ? <Messages room={room} roomInfo={roomInfo} /> : <View style={s.whole} />;
}

function Messages({ room, roomInfo }: { room: RoomController; roomInfo: RoomInfo }) {
  const { messageController: messages, hostTasks } = room;
  useRedraw(messages);
  useRedraw(hostTasks);
  const list = useRef<LongScrollHandle>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: rows are drawn once, until a sender's record changes
  const draw = useMemo(() => drawnOnce((row: LiveRoomMsgBase) => <MessageItem row={row} />), [messages.looks]);
  const { activityModel } = messages;
  const hasTipBelow = useHasTip('aboveBar');
  const shownRows = useDeferredValue(messages.shownRows); // many new rows at once must not hold up a frame
  useEffect(() => {
    if (messages.autoScroll && shownRows.length && list.current?.offset) list.current.scrollTo(0);
  }, [messages, shownRows]);
  return (
    <View
      style={[
        s.whole,
        hasTipBelow && s.aboveBubble,
        activityModel && s.aboveTip,
        !!hostTasks.done?.text && s.aboveTask,
      ]}
      testID="public-screen"
    >
      <RowRoom value={roomInfo}>
        <LongScroll
          ref={list}
          upwards
          passesOn
          low={shownRows.length > FEW}
          fade={w(ABOVE + 6)}
          after={<View style={s.above} />}
          count={shownRows.length}
          keyOf={(at) => keyOfItem(shownRows[at], at)}
          row={(at) => draw(shownRows[at] as LiveRoomMsgBase)}
          onScroll={(offset) => messages.onMessageListScroll(offset)}
        />
      </RowRoom>
      {activityModel && (
        <View style={s.tip}>
          <LiveRoomActivityMessage activity={activityModel} />
        </View>
      )}
    </View>
  );
}

/** Room above the rows, where they fade out when there are more. */
const ABOVE = 15;
/** The upper edge of the bar at the bottom, in design units. */
const OVER_BAR = barBottom / w(1) + 57;

const s = sheet({
  whole: {
    flex: 1,
    width: 375,
    marginBottom: OVER_BAR,
    paddingLeft: 7,
    paddingRight: 120, // the ornaments of a bubble reach beyond its corners
    paddingBottom: 5,
  },
  /** Of a button of the bar. */
  aboveBubble: { marginBottom: OVER_BAR + 37 },
  /** Of an activity, before it takes its place among the rows. */
  aboveTip: { paddingBottom: 111 },
  /** Of the task that the host has completed. */
  aboveTask: { marginBottom: OVER_BAR + 40 },
  above: { height: ABOVE },
  tip: { position: 'absolute', left: 7, bottom: 3 },
});
