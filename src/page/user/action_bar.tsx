import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import type { IconName } from '#/base/views/icon';
import { JhButton } from '#/components/jh_button';
import type { ProfileRelation } from './profile_relation';

/** What brings the two together: the next step, and to follow. */
export function ActionBar({ relation }: { relation: ProfileRelation }) {
  const { isKnown, isOpen, isFollowed, isProposed, greet, greetForPay, follow, talk } = relation;
  if (!isKnown) return null;
  const icon: IconName = isOpen && isFollowed && !isProposed ? 'chat-circle-dots-fill' : 'hand-waving-fill';
  return (
    <Gradient colors={[`${colors.white}00`, `${colors.white} 35%`]} direction="down" style={s.bar}>
      <JhButton
        guard="own"
        icon={icon}
        text={isProposed ? '搭讪' : isOpen ? '发消息' : '打招呼'}
        act={isProposed ? greetForPay : greet}
        onPressed={talk}
        style={s.button}
      />
      {!isFollowed && (
        <JhButton
          icon="plus-bold"
          text="关注"
          kind="quiet"
          act={follow}
          onPressed={() => void follow.run()}
          style={s.button}
        />
      )}
    </Gradient>
  );
}

const s = {
  ...sheet({
    button: { flex: 1 },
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
