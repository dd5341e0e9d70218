import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { isMe } from '#/model/dadavav';
import type { GiftRankUser } from '#/model/user_base';

export const isOwn = ({ uid }: GiftRankUser) => isMe(uid);

interface GuardFaceProps {
  guard: GiftRankUser;
  /** In design units. */
  size: number;
  /** A tap opens the guard's page, unless the guard is hidden. */
  canOpen: boolean;
}

/** A guard's portrait, with wings for an angel guard. */
export function GuardFace({ guard, size, canOpen }: GuardFaceProps) {
  const { uid = 0, nick, portrait, isSecret, isAngelGuard } = guard;
  const opens = canOpen && isSecret !== 1;
  const wings = size * 1.87;
  return (
    <Tap
      guard
      role={opens ? 'button' : undefined}
      aria-label={isSecret === 1 ? undefined : `${nick}的头像`}
      disabled={!opens}
      onPress={() => void jumpUtil.jumpToUserDataPage(uid)}
    >
      <Img src={portrait} width={size} height={size} radius={size / 2} placeholder="images/avatar_default.png" />
      {isAngelGuard === 1 && (
        <View style={[s.angel, { left: w((size - wings) / 2), top: w((size - wings) / 2 - size * 0.03) }]}>
          <Img src="images/angel_avatar.png" width={wings} height={wings} style={s.clear} />
        </View>
      )}
    </Tap>
  );
}

/** Marks the user's own entry while it is hidden. */
export const SelfTag = () => (
  <Gradient colors={gradients.gold} style={s.self}>
    <Txt size={10} weight={600} color={colors.bronze}>
      自己
    </Txt>
  </Gradient>
);

const s = sheet({
  angel: { position: 'absolute', pointerEvents: 'none' },
  clear: { backgroundColor: 'transparent' },
  self: { height: 14, paddingHorizontal: 5, borderRadius: 7, justifyContent: 'center' },
});
