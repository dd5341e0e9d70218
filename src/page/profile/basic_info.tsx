/*
 * Draws the head of a profile: the name, a line of brief facts, a row of tags that wraps, and the
 * number to copy. It keeps no state: all but the worn medal, whose picture address the caller
 * passes in, is read from the user. Until canUsedDirectly is true the brief line holds a space,
 * which keeps its height, so the tags don't jump when the text arrives.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import {
  GenderTag,
  HostRoleLevelTag,
  NobleTagWidget,
  RealNameCertTagWidget,
  UserLevelTagWidget,
  VipTagWidget,
} from '#/components/tag/user_tags';
import { CopiedUid } from '#/components/user_uid/copied_uid';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { getNameColor } from '#/utils/user_texts';
import { briefOf } from './profile_texts';

/** Name, age, place, tags and number of the person. */
export function BasicInfo({ user, wornMedal }: { user: UserInfo; wornMedal: string }) {
  // userFlag is a set of bits, of which & picks one; !! makes a boolean of the resulting number.
  // The records beside it can be missing, and then count as no certificate or membership.
  const { userFlag, faceInfo, vipInfo, levelInfo, nobleInfo } = user;
  // A missing record counts as level 0, which gets no tag. The conditions in the row below have to
  // be booleans: a bare 0 before && would itself be rendered, and React Native refuses text
  // outside a text element.
  const level = levelInfo?.level ?? 0;
  return (
    <View style={s.info}>
      <View style={s.line}>
        <Txt size={24} weight={700} color={getNameColor(user)} lines={1} style={s.nick}>
          {user.nick}
        </Txt>
        <RealNameCertTagWidget isRealName={!!(userFlag & UserFlag.realName)} isRealPerson={faceInfo?.reality === 1} />
      </View>
      <Txt size={14} color={colors.muted}>
        {user.canUsedDirectly ? briefOf(user) : ' ' /* the server's record isn't there yet */}
      </Txt>
      <View style={s.tags}>
        <View style={s.tag}>
          <GenderTag gender={user.gender} width={24} />
        </View>
        {level > 0 && <UserLevelTagWidget level={level} height={16} />}
        {!!wornMedal && <Img src={wornMedal} height={16} fit="contain" style={s.clear} />}
        {(vipInfo?.vip?.status === 1 || vipInfo?.svip?.status === 1) && (
          <View style={s.tag}>
            <VipTagWidget />
          </View>
        )}
        {user.role !== 0 && (
          <View style={s.tag}>
            <HostRoleLevelTag user={user} />
          </View>
        )}
        <NobleTagWidget noble={nobleInfo} />
        <StaffTag userFlag={userFlag} />
      </View>
      <CopiedUid user={user} />
    </View>
  );
}

/**
 * Gives one tag at most: with both bits set, official wins over admin. The name becomes part of
 * the picture's path, as in images/live_admin_tag.png. Without either bit it is undefined, which
 * React draws as nothing.
 */
function StaffTag({ userFlag }: { userFlag: number }) {
  const name = userFlag & UserFlag.official ? 'official' : userFlag & UserFlag.administrator ? 'admin' : undefined;
  return name && <Img src={`images/live_${name}_tag.png`} width={42} height={16} style={s.clear} />;
}

/**
 * The margin of 4 in tag and clear adds to the column gap of 2, so the next tag stands 6 away.
 */
const s = sheet({
  /** Covers the lowest line of the photos, which would show through while the page scrolls. */
  info: {
    marginTop: -1,
    paddingHorizontal: 16,
    paddingTop: 3,
    paddingBottom: 14,
    gap: 9,
    backgroundColor: colors.card,
  },
  line: { flexDirection: 'row', alignItems: 'center' },
  nick: { flexShrink: 1 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', rowGap: 6, columnGap: 2 },
  tag: { marginRight: 4 },
  clear: { marginRight: 4, backgroundColor: 'transparent' },
});
