import { useState } from 'react';
import { View } from 'react-native';
import { useEvent } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { HostRoleLevelTag } from '#/components/tag/user_tags';
import { needWashWhite } from '#/control/risk_control_manager';
import type { UserInfo } from '#/model/user';
import { showQuickUploadAvatar } from './quick_upload_avatar';

export type UserRoleType =
  'userRoleTypeLiveRoom' | 'userRoleTypeMine' | 'userRoleTypeNearby' | 'userRoleTypeBlindMessageEdit';

interface UserIconProps {
  /** Where the icon stands. */
  type: UserRoleType;
  /** The logged-in user. */
  user: UserInfo;
  /** Called first on each tap. */
  onTap?: () => void;
}

/** The logged-in user's own portrait, also while it is in review. A tap on a missing one offers to upload it. */
export function UserIconWidget({ type, user: known, onTap }: UserIconProps) {
  const [newest, setNewest] = useState<{ user: UserInfo }>();
  useEvent('current_user_info.update', (changed) => setNewest({ user: changed })); // often the same record, changed in place
  const user = newest?.user ?? known;
  const isProfile = type === 'userRoleTypeMine' || type === 'userRoleTypeNearby';
  const isMissing = user.defaultPortrait === 1 && !user.isAvatarInReview;
  const tap = () => {
    onTap?.();
    if (!isProfile) return;
    if (!isMissing) void jumpUtil.jumpToUserDataPage(user.id);
    else if (!needWashWhite()) void showQuickUploadAvatar();
  };
  return (
    <View style={s.whole}>
      <Tap guard aria-label="我的头像" onPress={tap}>
        <Img
          src={user.isAvatarInReview ? user.auditProfile?.auditPortrait : user.portrait}
          width={80}
          height={80}
          radius={40}
          placeholder="images/avatar_default.png"
        />
        {user.isAvatarInReview && (
          <View style={[s.over, s.veil]}>
            <Txt size={12} color={colors.white}>
              审核中
            </Txt>
          </View>
        )}
        {isMissing && <Img src="images/mine_black_uploadIcon.png" radius={40} fit="fill" style={s.over} />}
      </Tap>
      {isProfile && user.role === 1 && (
        <View style={s.level}>
          <HostRoleLevelTag user={user} />
        </View>
      )}
    </View>
  );
}

const s = sheet({
  whole: { width: 80, height: 80 },
  over: { position: 'absolute', left: 0, top: 0, width: 80, height: 80 },
  veil: { borderRadius: 40, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.shade },
  level: { position: 'absolute', left: 8, bottom: 0, pointerEvents: 'none' },
});
