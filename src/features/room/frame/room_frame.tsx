import { StatusBar, StyleSheet, View } from 'react-native';
import { useModel } from '#/base/controller';
import { type Route, useBack, useRoute } from '#/base/navigation';
import { colors } from '#/base/theme';
import { useFreeLine } from '#/components/free_lines';
import { Layers, type RoomLayers } from './layers';
import { RoomCover } from './room_cover';
import { useRoomGestures } from './room_gestures';
import type { RoomPageState } from './room_page_state';

interface RoomFrameProps {
  begin: (route: Route) => RoomPageState;
  layers: RoomLayers;
}

/**
 * The page of a room of any kind: the way in and out, what fingers do, and its layers.
 *
 *   <RoomFrame begin={(route) => new RoomPageState(props, route)} layers={layers} />
 */
export function RoomFrame({ begin, layers }: RoomFrameProps) {
  const route = useRoute();
  const page = useModel(() => begin(route));
  const gestures = useRoomGestures(page);
  useBack(() => page.back());
  useFreeLine(page.roomInfo.kind.isCall || page.roomInfo.kind.isPrivate);
  return (
    <View style={s.page} {...gestures}>
      <StatusBar barStyle="light-content" />
      {page.isCovered ? (
        <RoomCover roomInfo={page.roomInfo} failure={page.failure} />
      ) : (
        <Layers page={page} layers={layers} />
      )}
    </View>
  );
}

const s = StyleSheet.create({ page: { flex: 1, overflow: 'hidden', backgroundColor: colors.dusk } });
