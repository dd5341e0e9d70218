import { at, type Field, int, list, member, missingValue, nested, record, text } from '#/base/record';
import { Gender } from '#/model/gender';
import { WeeklyGiftRank } from '#/model/gift_rank';
import { UserInfo } from '#/model/user';
import { Lover, UserBase } from '#/model/user_base';
import { FaceInfo, HideInfo, UserLevelInfo, UserNobleInfo, VipInfoModel } from '#/model/user_details';

/** Stored as JSON text. A text that can't be read gives undefined. */
const kept = <T>(inner: Field<T>): Field<T> => ({
  ...inner,
  write: (value) => (value === undefined ? '' : JSON.stringify(inner.write(value))),
  read(value) {
    try {
      return inner.read(JSON.parse(String(value)));
    } catch {
      return missingValue(inner);
    }
  },
});

/** What a user's record has under the same names. */
const profile = {
  id: int(0),
  nick: at('name', text('')),
  gender: member(Gender),
  portrait: at('avatar', text('')),
  age: int(999),
  role: int(0),
  location: text(''),
  hometown: text(''),
  height: int(0),
  weight: int(0),
  realAge: int(0),
  roleLevel: int(0),
  profession: text(''),
  education: text(''),
  albums: kept(list(text(), [])),
  birth: text(''),
  friendLocations: text(''),
  friendAges: text(''),
  friendHeights: text(''),
  friendWeights: text(''),
  friendEducations: text(''),
  friendSalaries: text(''),
  userFlag: int(0),
  levelInfo: kept(nested(() => UserLevelInfo)),
  faceInfo: kept(nested(() => FaceInfo)),
  privilegeLevel: int(0),
  lover: kept(nested(() => Lover)),
  guardWho: kept(nested(() => UserBase)),
  lastWeeklyGiftRank: kept(nested(() => WeeklyGiftRank)),
  currentWeeklyGiftRank: kept(nested(() => WeeklyGiftRank)),
  nobleInfo: kept(nested(() => UserNobleInfo)),
  hideInfo: kept(nested(() => HideInfo)),
};

type Profile = Pick<UserInfo, keyof typeof profile>;

const profileOf = (from: Profile) =>
  Object.fromEntries(
    Object.keys(profile)
      .map((name) => [name, from[name as keyof Profile]])
      .filter(([, value]) => value !== undefined),
  ) as Partial<Profile>;

/** What is remembered of a user from one run of the app to the next. */
export class UserEntity extends record({
  ...profile,
  updateTimestamp: at('updateTimestamp', int(0)),
  portraitFrame: at('avatarFrame', text('')),
  localUserVer: int(-1),
  // Written to every row, but not read back.
  entranceStyle: text(''),
  vipInfo: kept(nested(() => VipInfoModel)),
  defaultPortrait: int(0),
}) {
  /** `updateTimestamp`: when the user was loaded, in milliseconds. */
  static fromUserInfo(user: UserInfo, updateTimestamp: number): UserEntity {
    const { avatarFrameUrl: portraitFrame, vipInfo, defaultPortrait, version: localUserVer } = user;
    return new UserEntity({
      ...profileOf(user),
      updateTimestamp,
      portraitFrame,
      localUserVer,
      vipInfo,
      defaultPortrait,
    });
  }

  toUserInfo(): UserInfo {
    const user = new UserInfo({ ...profileOf(this), portraitFrame: this.portraitFrame });
    user.setLocalUserVersion(this.localUserVer);
    return user;
  }
}
