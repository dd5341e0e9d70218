import { screen, sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import type { ProfileRelation } from './profile_relation';

/** What brings the two together: the next step, and to follow. */
export function ActionBar({ relation }: { relation: ProfileRelation }) {
  const { isKnown, isOpen, isFollowed, isProposed, greet, greetForPay, follow, talk } = relation;
  if (!isKnown) return null;
  const icon: IconName = isOpen && isFollowed && !isProposed ? 'chat-circle-dots-fill' : 'hand-waving-fill';
  return (
    <Gradient colors={[`${colors.white}00`, `${colors.white} 35%`]} direction="down" style={s.bar}>
      <Tap sinks guard="own" role="button" onPress={talk} style={s.button}>
        <Gradient colors={gradients.accent} style={s.main}>
          <ActWords act={isProposed ? greetForPay : greet} style={s.words}>
            <Icon name={icon} size={20} color={colors.white} />
            <Txt size={18} weight={600} color={colors.white}>
              {isProposed ? '搭讪' : isOpen ? '发消息' : '打招呼'}
            </Txt>
          </ActWords>
        </Gradient>
      </Tap>
      {!isFollowed && (
        <Tap sinks role="button" onPress={() => void follow.run()} style={[s.button, s.follow]}>
          <ActWords act={follow} color={colors.accent} style={s.words}>
            <Icon name="plus-bold" size={15} color={colors.accent} />
            <Txt size={18} weight={600} color={colors.accent}>
              关注
            </Txt>
          </ActWords>
        </Tap>
      )}
    </Gradient>
  );
}

const s = {
  ...sheet({
    button: { flex: 1, height: 50, borderRadius: 25 },
    main: { flex: 1, borderRadius: 25, alignItems: 'center', justifyContent: 'center' },
    follow: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.blush },
    words: { gap: 6 },
  }),
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    paddingTop: w(24),
    paddingHorizontal: w(24),
    paddingBottom: Math.max(screen.bottom, w(14)),
    flexDirection: 'row',
    gap: w(14),
    pointerEvents: 'box-none',
  } as const,
};
