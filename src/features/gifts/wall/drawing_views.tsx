import { useEffect, useRef } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import { fetchDrawn, ScrawlPoints } from '../effects/scrawl_points';
import type { SendScrawlGiftController } from './drawing';

interface DrawingProps {
  drawing: SendScrawlGiftController;
}

/** Where gifts are drawn by hand: the dimmed room above the panel. */
export function SendScrawlGiftWidget({ drawing }: DrawingProps) {
  useRedraw(drawing);
  const { scrawlList } = drawing;
  const icon = drawing.selectedGift()?.icon ?? '';
  useEffect(() => void fetchDrawn(icon).then(() => drawing.update()), [icon, drawing]);
  const finger = useFinger(drawing);
  return (
    <>
      <View style={[StyleSheet.absoluteFill, s.veil]} />
      <View
        onLayout={({ nativeEvent: { layout } }) => {
          drawing.area = layout;
        }}
        style={s.area}
        {...finger}
      >
        <View style={[StyleSheet.absoluteFill, s.untouched]}>
          <Gradient direction="down" colors={OVER_CHAT} style={s.overChat} />
          {scrawlList.length ? <ScrawlPoints points={scrawlList} /> : <Hint />}
        </View>
      </View>
    </>
  );
}

const Hint = () => (
  <View style={s.hint}>
    <Svga src="images/scrawl_send_hint.svga" style={s.movie} />
    <Txt size={14} color={colors.white} style={s.plate}>
      在中间绘制礼物
    </Txt>
  </View>
);

/** The first finger draws; others that come meanwhile do nothing. */
function useFinger(drawing: SendScrawlGiftController) {
  const first = useRef('');
  const placeOf = ({ nativeEvent: { locationX: dx, locationY: dy } }: GestureResponderEvent) => ({ dx, dy });
  return {
    onStartShouldSetResponder: () => true,
    onResponderTerminationRequest: () => false,
    onResponderGrant(event: GestureResponderEvent) {
      first.current = event.nativeEvent.identifier;
      drawing.scrawlStart(placeOf(event));
    },
    onResponderMove(event: GestureResponderEvent) {
      if (event.nativeEvent.identifier === first.current) drawing.addScrawl(placeOf(event));
    },
    onResponderRelease: () => drawing.scrawlEnd(),
    onResponderTerminate: () => drawing.scrawlEnd(),
  };
}

/** The chat disappears behind the panel. */
const OVER_CHAT = [`${colors.dusk}00`, `${colors.dusk}ee`, colors.dusk];

const s = sheet({
  veil: { backgroundColor: colors.shade },
  area: { flex: 1 },
  overChat: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 84 },
  untouched: { pointerEvents: 'none' },
  hint: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  plate: {
    paddingVertical: 6,
    paddingHorizontal: 14,
    borderRadius: 16,
    overflow: 'hidden',
    backgroundColor: colors.dusk,
  },
  movie: { width: 225, flexShrink: 1, height: 225 },
});
