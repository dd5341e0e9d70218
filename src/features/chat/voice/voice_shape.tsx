/*
 * Draws the bubble of a voice: an icon, a row of waves and the length in seconds. It keeps no
 * state; duration and progress come from the row that uses it.
 */
import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Txt } from '#/base/views/txt';
import { BubbleShape } from '../bubble_shape';

interface VoiceShapeProps {
  /** In milliseconds. */
  duration: number;
  isMine: boolean;
  isPlaying?: boolean;
  /** How much of it was played, from 0 to 1. */
  progress?: number;
}

const [FEWEST, MOST] = [8, 30];
/**
 * A fixed pattern that repeats after twelve waves. It doesn't come from the sound.
 */
const HEIGHTS = [6, 11, 16, 9, 13, 18, 10, 7, 14, 17, 8, 12];

/** The number of waves grows with the duration. */
export function VoiceShape({ duration, isMine, isPlaying = false, progress = 0 }: VoiceShapeProps) {
  const seconds = Math.floor(duration / 1000);
  // One more wave for every two seconds: 10 s give 8 + 5 = 13. From 44 s on it stays at 30.
  const count = Math.min(FEWEST + Math.floor(seconds / 2), MOST);
  const color = isMine ? colors.white : colors.accent;
  return (
    <BubbleShape isMine={isMine}>
      <View style={s.row}>
        <Icon name={isPlaying ? 'pause-fill' : 'play-fill'} size={18} color={color} />
        <View style={s.waves}>
          {Array.from({ length: count }, (_, at) => {
            // At rest all waves are solid. While playing, 10 waves at progress 0.3 have the first
            // three solid, as 0.2 < 0.3 but 0.3 isn't.
            const isHeard = !isPlaying || at / count < progress;
            const height = w(HEIGHTS[at % HEIGHTS.length] ?? 0);
            // biome-ignore lint/suspicious/noArrayIndexKey: they never change places
            return <View key={at} style={[s.wave, { height, backgroundColor: color }, !isHeard && s.waiting]} />;
          })}
        </View>
        <Txt size={14} weight={500} color={isMine ? colors.white : colors.ink}>
          {`${seconds}s`}
        </Txt>
      </View>
    </BubbleShape>
  );
}

const s = sheet({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, height: 22 },
  waves: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  wave: { width: 2, borderRadius: 1 },
  waiting: { opacity: 0.35 },
});
