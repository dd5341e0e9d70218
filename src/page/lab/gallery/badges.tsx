import { useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { FaceVerifyGuideAnimation } from '#/components/animation/svga_player_widget';
import { NewUnreadNumberWidget, UnreadNumberWidget } from '#/components/badge/unread_number';
import { CommonHeaderWidget } from '#/components/common_header';
import {
  AreaTagWidget,
  AreaTagWithCustomizeWidget,
  CommonMiFriendTag,
  GeneralTag,
  HostRoleLevelTag,
  NobleTagWidget,
  RealNameCertTagWidget,
  SexAgeTagWidget,
  UserLevelTagWidget,
  VipTagWidget,
} from '#/components/tag/user_tags';
import { TipsWithAnimationWidget, type TriangleDirection } from '#/components/tips_with_animation';
import { BadgeManager } from '#/control/badge_manager';
import { UserIconWidget } from '#/features/avatar/user_icon';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { AuditProfile, UserNobleInfo } from '#/model/user_details';
import { Button, Case } from './kit';
import { person } from './people';

export default function Badges() {
  return (
    <View style={s.whole}>
      <Case name="昵称旁的标签">
        <Tags />
      </Case>
      <Case name="我的头像">
        <OwnAvatars />
      </Case>
      <Case name="未读">
        <Unread />
      </Case>
      <Case name="气泡">
        <Tips />
      </Case>
      <Case name="人脸认证引导">
        <View style={s.guide}>
          <FaceVerifyGuideAnimation />
        </View>
      </Case>
      <Case name="页头">
        <View style={s.header}>
          <CommonHeaderWidget title="聊天设置" />
        </View>
      </Case>
    </View>
  );
}

function Tags() {
  return (
    <>
      <View style={s.row}>
        <Txt size={16} weight={600} color={colors.ink} style={s.name}>
          {person(0).name}
        </Txt>
        <SexAgeTagWidget age={27} gender={Gender.female} height={16} />
        <AreaTagWidget text="浙江·杭州" height={16} />
        <UserLevelTagWidget level={26} height={16} />
        <NobleTagWidget noble={new UserNobleInfo({ noble: 4 })} />
        <VipTagWidget />
      </View>
      <View style={s.row}>
        <SexAgeTagWidget age={30} gender={Gender.male} height={14} />
        <SexAgeTagWidget age={999} height={14} />
        <AreaTagWithCustomizeWidget text="距你1.2公里" height={14} />
        <RealNameCertTagWidget isRealName isRealPerson />
        <RealNameCertTagWidget isRealName={false} isRealPerson />
      </View>
      <View style={s.row}>
        <GeneralTag text="同城" color="#7b66f6" />
        {[5, 18, 33, 52, 71, 99, 120].map((level) => (
          <UserLevelTagWidget key={level} level={level} height={16} />
        ))}
      </View>
      <View style={s.row}>
        {[1, 2, 4, 8, 16, 32].map((noble) => (
          <NobleTagWidget key={noble} noble={new UserNobleInfo({ noble })} />
        ))}
      </View>
      <View style={[s.row, s.gap]}>
        {[0, 1, 2].map((roleLevel) => (
          <HostRoleLevelTag key={roleLevel} user={new UserInfo({ role: 1, roleLevel, gender: Gender.female })} />
        ))}
        <HostRoleLevelTag user={new UserInfo({ role: 1, roleLevel: 1, gender: Gender.male })} />
        <CommonMiFriendTag />
      </View>
    </>
  );
}

function OwnAvatars() {
  const [portrait, auditPortrait] = [person(3).portrait, person(1).portrait];
  const users = [
    new UserInfo({ portrait, defaultPortrait: 0, role: 1, gender: Gender.female }),
    new UserInfo({ portrait: '', defaultPortrait: 1 }),
    new UserInfo({ portrait, defaultPortrait: 1, auditProfile: new AuditProfile({ auditPortrait }) }),
  ];
  return (
    <View style={[s.row, s.wide]}>
      {users.map((user, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: always the same three
        <UserIconWidget key={i} type="userRoleTypeMine" user={user} />
      ))}
    </View>
  );
}

function Unread() {
  const badges = BadgeManager.instance;
  const add = () => {
    badges.setBadgeCount('privateMsgUnread', badges.getBadgeCount('privateMsgUnread') + 33);
    badges.setBadgeCount('match', 1);
  };
  return (
    <View style={[s.row, s.wide]}>
      {[1, 12, 99, 100].map((count) => (
        <UnreadNumberWidget key={count} count={count} />
      ))}
      <Button name="来消息" run={add} />
      <NewUnreadNumberWidget type="social" />
      <NewUnreadNumberWidget type="quelvar" />
    </View>
  );
}

const DIRECTIONS: readonly TriangleDirection[] = ['down', 'up', 'left', 'right'];

function Tips() {
  const [shown, setShown] = useState(0);
  return (
    <View style={[s.row, s.tips]}>
      {DIRECTIONS.map((direction) => (
        <TipsWithAnimationWidget
          key={`${direction} ${shown}`}
          text="看这里"
          displayTime={direction === 'down' ? 5000 : 60_000}
          triangleDirection={direction}
          showAnimate={direction === 'down'}
          tipsColor={direction === 'up' ? colors.violet : undefined}
          fontSize={11}
        />
      ))}
      <Button plain name="再来" run={() => setShown(shown + 1)} />
    </View>
  );
}

const s = sheet({
  whole: { gap: 18 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', rowGap: 8 },
  name: { marginRight: 6 },
  gap: { columnGap: 4 },
  wide: { columnGap: 14 },
  tips: { flexWrap: 'nowrap', justifyContent: 'space-between', height: 52 },
  guide: { alignItems: 'center' },
  header: { marginHorizontal: -16 },
});
