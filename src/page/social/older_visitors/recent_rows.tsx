import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { When } from '#/components/when';
import { trackRecentCardClick } from '#/control/track/track_visitors';
import { PersonRow } from '#/features/avatar/person_row';
import { interruptActionWithoutPortrait } from '#/features/certification/feature_gates';
import type { UserInfo } from '#/model/user';
import { getSendTime, getTime } from '#/utils/time_util';
import { ageAndHome, getNameColor } from '#/utils/user_texts';
import { openRecentVisitor } from './recent_visitors';
import { basicInfoOf, conditionOf } from './texts';

const open = (user: UserInfo) => () => {
  trackRecentCardClick(user);
  openRecentVisitor(user);
};

export const PlainVisitor = ({ user }: { user: UserInfo }) => (
  <PersonRow
    user={user}
    nickColor={getNameColor(user)}
    avatar={{ jumpToSpecialFunc: () => openRecentVisitor(user), tagHeight: 16 }}
    about={ageAndHome(user)}
    onPress={open(user)}
  >
    <Txt size={12} color={colors.faint}>
      {user.visitorTime > 0 && <When tell={() => getSendTime(user.visitorTime)} />}
    </Txt>
  </PersonRow>
);

export const DetailedVisitor = ({ user }: { user: UserInfo }) => (
  <PersonRow
    user={user}
    nickColor={getNameColor(user)}
    avatar={{ jumpToSpecialFunc: () => openRecentVisitor(user), showFaceVerifiedTag: false }}
    about={basicInfoOf(user)}
    below={
      <Txt size={12} color={colors.faint} lines={1}>
        {conditionOf(user)}
      </Txt>
    }
    onPress={open(user)}
  >
    <View style={s.right}>
      <Txt size={12} color={colors.faint}>
        {user.visitorTime > 0 && getTime(user.visitorTime)}
      </Txt>
      {user.visitorTimes > 1 && (
        <Txt size={12} color={colors.ink}>
          第{user.visitorTimes}次访问
        </Txt>
      )}
    </View>
  </PersonRow>
);

const OFFER = '上传头像可以查看更多访客';

/** A visitor whom users without an approved portrait can't recognise. */
export const CoveredVisitor = ({ user }: { user: UserInfo }) => (
  <Tap
    guard
    role="button"
    aria-label={OFFER}
    onPress={() => interruptActionWithoutPortrait(OFFER, { action: 'nearClient' })}
    style={s.covered}
  >
    <Img src={user.portrait} width={56} height={56} radius={28} blur={5} />
    <View style={s.about}>
      <Img src="images/visitor_frost.png" height={24} style={s.frost} />
      <View style={s.words} />
    </View>
  </Tap>
);

const s = sheet({
  right: { alignItems: 'flex-end', gap: 5 },
  covered: { height: 88, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  about: { gap: 6 },
  frost: { backgroundColor: 'transparent' },
  words: { width: 170, height: 10, borderRadius: 5, backgroundColor: colors.ground },
});
