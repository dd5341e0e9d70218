import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { useRedraw } from '#/base/controller';
import { beforeNextFrame } from '#/base/frame';
import { Guarded } from '#/base/navigator/guarded';
import { colors } from '#/base/theme';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { type FeatureLayer, FeaturesAt, isFilled } from '../feature_views';
import type { RoomController } from '../room_controller';
import type { RoomPageState } from './room_page_state';

export interface RoomLayerProps {
  room: RoomController;
  page: RoomPageState;
}
export interface RoomLayer {
  /** By default, the view positions itself. */
  place?: ViewStyle;
  /** The place while the user types, above a keyboard of this height. */
  placeAbove?: (keyboard: number) => ViewStyle;
  /** The place while the gift panel is open, for what has to stay in sight there. */
  placeOverGifts?: ViewStyle;
  view?: ComponentType<RoomLayerProps>;
  /** Drawn with the first frame; others follow with the next. */
  isFirst?: boolean;
}

/** From the bottom to the top: places for what features show, and layers of the page's own between them. */
export type RoomLayers = Readonly<Partial<Record<FeatureLayer, RoomLayer>>>;

/** All layers of a room. */
export const Layers = ({ page, layers }: { page: RoomPageState; layers: RoomLayers }) =>
  Object.entries<RoomLayer>(layers).map(([name, { view: Own, isFirst, ...places }]) => {
    if (!Own && !isFilled(name as FeatureLayer)) return null;
    const { room } = page;
    const view = Own ? (
      <Guarded instead={null}>
        <Own room={room} page={page} />
      </Guarded>
    ) : (
      <FeaturesAt place={name as FeatureLayer} room={room} />
    );
    const Place = places.placeAbove || places.placeOverGifts ? MovingPlace : FixedPlace;
    return (
      <Place key={name} room={room} {...places}>
        {isFirst ? view : <Later>{view}</Later>}
      </Place>
    );
  });

interface PlaceProps extends Pick<RoomLayer, 'place' | 'placeAbove' | 'placeOverGifts'> {
  room: RoomController;
  children: ReactNode;
}

const FixedPlace = ({ place, children }: PlaceProps) => <View style={[s.layer, place]}>{children}</View>;

function MovingPlace({ place, placeAbove, placeOverGifts, room, children }: PlaceProps) {
  const { gifts, sendMessageController: typing } = room;
  useRedraw(gifts);
  useRedraw(typing);
  const keyboard = useKeyboardHeight();
  const above = typing.handleIsShowSendMsgWrap() && placeAbove?.(keyboard);
  return <View style={[s.layer, place, above, gifts.isGiftWallOpened && placeOverGifts]}>{children}</View>;
}

/** Leaves the first frame of the page to what matters more. */
export function Later({ children }: { children: ReactNode }) {
  const [isDue, setDue] = useState(false);
  useEffect(() => beforeNextFrame(() => setDue(true)), []);
  return isDue && children;
}

/** While the user types, a tap beside the keyboard closes it. The room is dimmed, unless `isClear`. */
export function InputMask({
  room: { sendMessageController: typing },
  isClear,
}: RoomLayerProps & { isClear?: boolean }) {
  useRedraw(typing);
  if (!typing.handleIsShowSendMsgWrap()) return null;
  return (
    <Pressable
      aria-label="收起键盘"
      onPress={() => typing.input.current?.blur()}
      style={[StyleSheet.absoluteFill, !isClear && s.dim]}
    />
  );
}

const s = StyleSheet.create({
  layer: { position: 'absolute', pointerEvents: 'box-none' },
  dim: { backgroundColor: colors.shade },
});
