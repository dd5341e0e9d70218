import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

/** Who has no portrait of his own is a masked stranger until a match is unlocked. */
export const matchAvatarUtil = {
  femaleAvatar: 'images/match_avatar_female.png',
  maleAvatar: 'images/match_avatar_male.png',

  getUserAvatar({ defaultPortrait, gender, portrait }: UserInfo): string {
    if (defaultPortrait === 0 && portrait) return portrait;
    return gender === Gender.female ? matchAvatarUtil.femaleAvatar : matchAvatarUtil.maleAvatar;
  },
};
