import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';
import { jumpUtil } from '#/components/open_person';
import { RealNameCertTagWidget, UserLevelTagWidget } from '#/components/tag/user_tags';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { PersonRow } from '../person_row';

interface ApplicantProps extends Acting {
  user: UserInfo;
  /** In the queue, from 1. */
  place: number;
  /** Where his page is opened from. */
  fromPage: string;
  /** For those who may let him come. */
  accept?: () => void;
}

/** Somebody who waits for the mic of a room. */
export function ApplicantRow({ user, place, fromPage, accept, ...acting }: ApplicantProps) {
  const isOwn = isMe(user.id);
  const before = (
    <>
      {!accept && isOwn && <View style={s.own} />}
      <Txt size={16} weight={700} color={colors.muted} style={s.place}>
        {place}
      </Txt>
    </>
  );
  return (
    <PersonRow
      user={user}
      before={before}
      mark={
        <RealNameCertTagWidget
          isRealName={!!(user.userFlag & UserFlag.realName)}
          isRealPerson={user.faceInfo?.reality === 1}
        />
      }
      tag={accept ? undefined : <UserLevelTagWidget level={user.levelInfo?.level ?? 0} height={16} />}
      onPress={() => void jumpUtil.jumpToUserDataPage(user, { fromPage })}
    >
      {accept && <MicPill words="同意" about={`同意${user.nick}`} onPress={accept} {...acting} />}
    </PersonRow>
  );
}

interface PillProps extends Acting {
  words: string;
  /** Names the button where several say the same. */
  about: string;
  onPress: () => unknown;
}

/** What can be done about somebody in a list of the mic. */
export const MicPill = ({ words, about, onPress, ...acting }: PillProps) => (
  <Tap sinks role="button" aria-label={about} onPress={onPress} style={s.pill}>
    <ActWords {...acting}>
      <Txt size={14} weight={500} color={colors.white}>
        {words}
      </Txt>
    </ActWords>
  </Tap>
);

const s = sheet({
  own: {
    position: 'absolute',
    left: 0,
    top: 14,
    bottom: 14,
    width: 3,
    borderRadius: 1.5,
    backgroundColor: colors.accent,
  },
  place: { minWidth: 16, textAlign: 'center', fontVariant: ['tabular-nums'] },
  pill: {
    width: 60,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
});
