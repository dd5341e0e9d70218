import { View } from 'react-native';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Txt } from '#/base/views/txt';
import type { CornerLevelModel } from '#/model/group';

/** `maxLevel` of clubs on the highest level. */
const HIGHEST = 1;

/** A club's level, and its progress to the next one. */
export function CornerLevel({ level: about }: { level: CornerLevelModel }) {
  const { level, score, nextScore, decrScore, maxLevel } = about;
  return (
    <View style={s.row}>
      {maxLevel !== HIGHEST && (
        <Txt size={16} weight={700} color={colors.man} style={s.level}>
          {`LV${level}`}
        </Txt>
      )}
      <View style={s.bar}>
        <Gradient colors={gradients.blue} style={[s.score, { width: `${getProgressBarRatio(about) * 100}%` }]} />
        <Txt size={10} color={colors.white} style={s.words}>
          {`${score}/${nextScore} (达到${decrScore}积分可保级)`}
        </Txt>
      </View>
    </View>
  );
}

/** At least 5 %, so that the first points can be seen. */
function getProgressBarRatio({ score, nextScore }: Pick<CornerLevelModel, 'score' | 'nextScore'>): number {
  const share = score / nextScore;
  return Number.isNaN(share) ? 0 : Math.min(Math.max(share, 0.05), 1);
}

const s = sheet({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  level: { fontFamily: numerals },
  bar: {
    flex: 1,
    height: 16,
    borderRadius: 8,
    overflow: 'hidden',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  score: { position: 'absolute', left: 0, top: 0, bottom: 0, borderRadius: 8 },
  words: { textAlign: 'center' },
});
