import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { AreaTagWidget, RealNameCertTagWidget, SexAgeTagWidget, VipTagWidget } from '#/components/tag/user_tags';
import { UserUidInfoWidget } from '#/components/user_uid/user_uid';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { getNameColor } from '#/utils/user_texts';
import type { UserCard } from './user_card';

/** The user's name, tags, number and a line about them. */
export function CardHead({ card: { userInfo: user, isOwn } }: { card: UserCard }) {
  const { vipInfo, userFlag, faceInfo } = user;
  return (
    <View style={s.head}>
      <View style={s.line}>
        <Txt size={16} weight={600} color={getNameColor(user)} lines={1} style={s.nick}>
          {user.nick}
        </Txt>
        <RealNameCertTagWidget isRealName={!!(userFlag & UserFlag.realName)} isRealPerson={faceInfo?.reality === 1} />
      </View>
      <View style={s.line}>
        {(vipInfo?.vip?.status === 1 || vipInfo?.svip?.status === 1) && (
          <View style={s.tag}>
            <VipTagWidget />
          </View>
        )}
        {user.canUsedDirectly && <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />}
        <AreaTagWidget text={user.location} height={16} />
        <HouseTag userFlag={userFlag} />
      </View>
      <UserUidInfoWidget user={user} />
      <Txt size={12} color={colors.faint} lines={1} style={s.brief}>
        {(isOwn && Dadavav.instance.currentLogonUser?.auditProfile?.friendVoice) || user.friendVoice || briefOf(user)}
      </Txt>
    </View>
  );
}

function HouseTag({ userFlag }: { userFlag: number }) {
  const name = userFlag & UserFlag.official ? 'official' : userFlag & UserFlag.administrator ? 'admin' : undefined;
  return name && <Img src={`images/live_${name}_tag.png`} width={42} height={16} style={s.tag} />;
}

const briefOf = ({ education, profession, height }: UserInfo) =>
  [education, profession, height && `${height}cm`].filter(Boolean).join(' ･ ');

const s = sheet({
  head: { alignSelf: 'stretch', paddingHorizontal: 30, alignItems: 'center', gap: 7 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  nick: { flexShrink: 1 },
  brief: { height: 17, lineHeight: 17 },
  tag: { marginRight: 4, backgroundColor: 'transparent' },
});
