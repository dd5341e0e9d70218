import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

/** Portraits of matches. Users without one get a mask. */
export const matchAvatarUtil = {
  femaleAvatar: 'images/match_avatar_female.png',
  maleAvatar: 'images/match_avatar_male.png',

  getUserAvatar({ defaultPortrait, gender, portrait }: UserInfo): string {
    if (defaultPortrait === 0 && portrait) return portrait;
    return gender === Gender.female ? matchAvatarUtil.femaleAvatar : matchAvatarUtil.maleAvatar;
  },
};
