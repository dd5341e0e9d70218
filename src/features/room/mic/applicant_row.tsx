/*
 * Draws one line of the list of users who wait for a room's mic, built on `PersonRow`. Whether
 * `accept` is given decides its form: with it the row has a button to accept the user, without it
 * a level tag, and a coloured bar if the row is the user's own.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import type { Acting } from '#/components/act_words';
import { JhButton } from '#/components/jh_button';
import { jumpUtil } from '#/components/open_person';
import { RealNameCertTagWidget, UserLevelTagWidget } from '#/components/tag/user_tags';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { PersonRow } from '../person_row';

interface ApplicantProps extends Acting {
  user: UserInfo;
  /** In the queue, from 1. */
  place: number;
  /** For the statistics, when the user's page is opened. */
  fromPage: string;
  /** Only for hosts and managers. */
  accept?: () => void;
}

/** A user who waits for a room's mic. */
export function ApplicantRow({ user, place, fromPage, accept, ...acting }: ApplicantProps) {
  // Matters only without `accept`; a row with a button has no bar, whoever it is about.
  const isOwn = isMe(user.id);
  const before = (
    <>
      {!accept && isOwn && <View style={s.own} />}
      <Txt size={16} weight={700} color={colors.muted} style={s.place}>
        {place}
      </Txt>
    </>
  );
  // `acting` is spread last on the button, so a prop in it wins over one of the same name above
  // it. A missing face record counts as not verified, and a missing level as 0.
  return (
    <PersonRow
      user={user}
      before={before}
      face={
        <UserAvatar
          user={user}
          size={46}
          showOnliveStatus={false}
          tagHeight={16}
          jumpToSpecialFunc={() => void jumpUtil.jumpToUserDataPage(user, { fromPage })}
        />
      }
      mark={
        <RealNameCertTagWidget
          isRealName={!!(user.userFlag & UserFlag.realName)}
          isRealPerson={user.faceInfo?.reality === 1}
        />
      }
      tag={accept ? undefined : <UserLevelTagWidget level={user.levelInfo?.level ?? 0} height={16} />}
    >
      {accept && (
        <JhButton
          text="同意"
          aria-label={`同意${user.nick}`}
          kind="soft"
          size="small"
          width={64}
          guard
          onPressed={accept}
          {...acting}
        />
      )}
    </PersonRow>
  );
}

/**
 * The bar is positioned absolutely, so the user's own row isn't shifted against the others. Equal
 * digit widths and the minimum width keep places 1 to 9 in one column.
 */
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
});
