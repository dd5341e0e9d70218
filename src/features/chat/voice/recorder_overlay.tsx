/*
 * Draws the panel that floats over a chat while a voice is recorded. The outer component takes the
 * `Recorder` part of the chat, redraws with it and mounts the panel only while its status isn't
 * 'none'. The panel holds no state: time, level and the choice between sending and cancelling are
 * read from the recorder at each redraw. Its layer takes no touches, so it only shows what is
 * going on.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useBack } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Txt } from '#/base/views/txt';
import type { ChatFeatureViews, ChatViewProps } from '../feature_views';
import { Recorder } from './recorder';

/** While recording: the time, the volume, and what lifting the finger does. */
function RecorderOverlay({ chat }: ChatViewProps) {
  const recorder = chat.part(Recorder);
  // Stands before the check for a recorder, as hooks must run in the same order at every render.
  useRedraw(recorder);
  return recorder && recorder.status !== 'none' ? <Shown recorder={recorder} /> : null;
}

function Shown({ recorder: { status, timerText, level } }: { recorder: Recorder }) {
  // Called here and not in the outer component, so that it is in force only while the panel is
  // mounted.
  useBack(() => true);
  const isCancelling = status === 'panningToCancel';
  return (
    <View pointerEvents="none" style={s.layer}>
      <View style={s.square}>
        <View style={s.line}>
          <Meter level={level} isMirrored />
          <Txt size={20} weight={500} color={colors.white} style={s.time}>
            {timerText}
          </Txt>
          <Meter level={level} />
        </View>
        <View style={[s.disc, isCancelling && s.cancelling]}>
          <Icon name={isCancelling ? 'trash-fill' : 'microphone-fill'} size={34} color={colors.white} />
        </View>
        <Txt size={16} color={isCancelling ? colors.accentSoft : colors.white}>
          {isCancelling ? '上滑取消' : '松手发送 上滑取消'}
        </Txt>
      </View>
    </View>
  );
}

/** Heights of the bars, from the time outwards. */
const BARS = [13, 11, 9, 7, 5, 3, 1.5];
/** Volume per bar. */
const STEP = 17;

/**
 * Bar `at` is bright once the level reaches (at + 1) * 17: at level 40 the first two are (17 and
 * 34), while the third, which needs 51, stays faint. Mirroring reverses the row, so the tallest
 * bar is next to the time on both sides.
 */
function Meter({ level, isMirrored = false }: { level: number; isMirrored?: boolean }) {
  return (
    <View style={[s.meter, isMirrored && s.mirrored]}>
      {BARS.map((height, at) => (
        <View key={height} style={[s.bar, sizes[at], level < (at + 1) * STEP && s.quiet]} />
      ))}
    </View>
  );
}

/**
 * Made once when the module loads, not at each redraw. `Meter` looks up heights and styles by the
 * same index, so the order must stay that of `BARS`.
 */
const sizes = BARS.map((height) => sheet({ bar: { height } }).bar);

const s = sheet({
  layer: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, alignItems: 'center', justifyContent: 'center' },
  square: {
    width: 200,
    height: 200,
    paddingTop: 30,
    paddingBottom: 26,
    alignItems: 'center',
    justifyContent: 'space-between',
    borderRadius: 20,
    backgroundColor: colors.dusk,
  },
  line: { flexDirection: 'row', alignItems: 'center' },
  time: { width: 76, textAlign: 'center', fontVariant: ['tabular-nums'] },
  meter: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  mirrored: { flexDirection: 'row-reverse' },
  bar: { width: 3, borderRadius: 1.5, backgroundColor: colors.card },
  quiet: { opacity: 0.4 },
  disc: {
    width: 64,
    height: 64,
    borderRadius: 32,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  cancelling: { backgroundColor: colors.danger },
});

export const voiceViews = { overPage: RecorderOverlay } satisfies ChatFeatureViews;
