import { type ComponentType, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useModel } from '#/base/controller';
import { colors } from '#/base/theme';
import { Pages } from '#/base/views/pages';
import type { LiveRoomProps } from './live_room_state';
import { ScrollLiveRoomState, type SwipePage } from './scroll_live_room_state';

interface ScrollLiveRoomProps extends LiveRoomProps {
  /** The page of a single room. It enters its room once no other is alive. */
  LiveRoom: ComponentType<LiveRoomProps>;
}

/** For viewers: live rooms one below the other. A swipe leads from one to the next. */
export function ScrollLiveRoom({ LiveRoom, ...props }: ScrollLiveRoomProps) {
  const state = useModel(() => new ScrollLiveRoomState(props));
  return (
    <Pages
      ref={state.view}
      vertical
      fleeting
      locked={state.isLocked}
      onTurn={state.turning}
      onPage={state.turned}
      onRest={state.rested}
      style={s.page}
    >
      {state.pages.map((page) => (
        <Room key={page.key} state={state} page={page} LiveRoom={LiveRoom} />
      ))}
    </Pages>
  );
}

interface RoomProps extends Pick<ScrollLiveRoomProps, 'LiveRoom'> {
  state: ScrollLiveRoomState;
  page: SwipePage;
}

/** How the user came into a room is decided when its page begins. */
function Room({ state, page, LiveRoom }: RoomProps) {
  const [props] = useState(() => state.propsOf(page));
  return <LiveRoom {...props} />;
}

const s = StyleSheet.create({ page: { backgroundColor: colors.dusk } });
