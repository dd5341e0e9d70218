/*
 * Draws one level of closeness as a row: an icon, a bar filled in proportion to the score, and a
 * description that a tap opens or closes. Each render compares the score with what the level
 * wants, and that one result picks the icon, the colours and whether the bar shows the title or a
 * hint on how to unlock it.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { scaled, sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { IntimacyLevelModel } from '#/model/level';
import type { IntimacyInfo } from '#/model/user_details';

interface LevelProps {
  level: IntimacyLevelModel;
  /** How far the two are. Undefined until the server has told. */
  info?: Pick<IntimacyInfo, 'level' | 'score'>;
}

/** A level, how far the two are from it, and what it brings. */
export function IntimacyLevelItem({ level: entry, info }: LevelProps) {
  const { level = 0, score: wanted = 0, icon, title } = entry;
  const score = info?.score ?? 0;
  // Goes by the score, not by info.level: 150 points reach a level that wants 150. Without info
  // nothing counts as reached, not even a level that wants 0.
  const isReached = !!info && score >= wanted;
  // Evaluated for the first render only; after that only a tap changes it. With info.level 3,
  // level 2 starts closed while 3 and 4 start open.
  const [isOpen, setOpen] = useState(!info || level >= info.level);
  // A level that wants 0 gets a full bar instead of a division by zero. A score of 50 out of 200
  // gives 0.25, so 64 of the 256 units; a score past the goal stops at 1.
  const share = wanted > 0 ? Math.min(1, score / wanted) : 1;
  return (
    <View style={s.row}>
      <Img src={isReached ? icon : 'images/intimacy_lock.png'} width={28} height={28} style={s.icon} />
      <Tap role="button" aria-expanded={isOpen} onPress={() => setOpen(!isOpen)} style={s.block}>
        <View style={s.track}>
          <Gradient
            colors={gradients.violet}
            style={[s.fill, !isReached && s.faint, scaled({ width: WIDTH * share })]}
          />
          <View style={[s.disc, isReached ? s.full : s.hollow]}>
            <Txt size={14} weight={700} color={colors.violet}>
              L{level}
            </Txt>
          </View>
          <Txt size={16} weight={600} lines={1} color={isReached ? colors.white : LOCKED} style={s.title}>
            {isReached ? title : progress(wanted, score)}
          </Txt>
        </View>
        {isOpen && <Description level={entry} isReached={isReached} />}
      </Tap>
    </View>
  );
}

/**
 * A pair without a score gets a hint to chat, but only for a level that wants a single point;
 * otherwise the numbers are shown, such as 30/150.
 */
const progress = (wanted: number, score: number) =>
  !score && wanted === 1 ? '互相聊天解锁亲密值' : `心动值达到${score}/${wanted}解锁`;

/**
 * The double negations turn an empty string or 0 into false, as React Native accepts no bare text
 * directly inside a view.
 */
function Description({ level: entry, isReached }: { level: IntimacyLevelModel; isReached: boolean }) {
  const { level, title = '', desc, rewardName, rewardIcon, rewardValue } = entry;
  const color = isReached ? colors.violet : colors.faint;
  return (
    <Gradient colors={gradients.dawn} style={s.about}>
      <Txt size={12} weight={600} color={color} style={s.line}>
        恋爱段位升为{level}级【{title}】
      </Txt>
      {!!desc && (
        <Txt size={12} color={color} style={s.line}>
          {desc}
        </Txt>
      )}
      <View style={s.reward}>
        <Txt size={12} color={color}>
          {rewardName}
        </Txt>
        {!!rewardIcon && <Img src={rewardIcon} height={16} fit="contain" style={s.clear} />}
        {!!rewardValue && (
          <Txt size={14} weight={700} color={isReached ? colors.accent : color}>
            {rewardValue}
          </Txt>
        )}
      </View>
    </Gradient>
  );
}

const WIDTH = 256;
const LOCKED = colors.violet;

/**
 * The description is 244 wide with 6 to its left, which centres it under the 256 of the bar. Its
 * top 8 slide beneath the track, which zIndex keeps in front, and the top padding of 17 keeps the
 * words clear of it.
 */
const s = sheet({
  row: { flexDirection: 'row', justifyContent: 'space-between', marginLeft: 32, marginRight: 43, marginTop: 16 },
  icon: { marginTop: 6, backgroundColor: 'transparent' },
  block: { width: WIDTH },
  track: {
    height: 40,
    borderRadius: 12,
    overflow: 'hidden',
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.off,
    zIndex: 1,
  },
  fill: { position: 'absolute', left: 0, top: 0, bottom: 0 },
  /** Words stand on it and beside it. */
  faint: { opacity: 0.35 },
  disc: {
    width: 26,
    height: 26,
    marginLeft: 14,
    marginRight: 8,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
  },
  full: { backgroundColor: colors.white },
  hollow: { backgroundColor: colors.card },
  title: { flex: 1, marginRight: 10 },
  about: {
    width: 244,
    marginLeft: 6,
    marginTop: -8,
    paddingTop: 17,
    paddingBottom: 9,
    borderRadius: 12,
    alignItems: 'center',
    gap: 4,
  },
  line: { lineHeight: 16.5, textAlign: 'center' },
  reward: { minHeight: 16, flexDirection: 'row', alignItems: 'center', gap: 3 },
  clear: { backgroundColor: 'transparent' },
});
