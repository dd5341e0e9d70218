import { maidianApi } from '#/api/maidian';
import { agesOf, OLDEST } from '#/components/answers/ages';
import { askAges, askBirthday, askProvince } from '#/components/answers/ask';
import { showNewChooseContentPage } from '#/components/dialog/choose_content_page';
import { trackFillInfoLoginConditionAge, trackFillInfoLoginConditionLocation } from '#/control/track/track_avatar';
import { Gender } from '#/model/gender';
import { birthToAge } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { type FillInfoController, MARRIAGE } from './fill_info_controller';

// The questions that are answered in a sheet. After an answer, the next open question follows by itself.

export async function pickBirthday(s: FillInfoController) {
  maidianApi.upload('gender_click_age', 'click', {}, { realTime: true });
  const birth = await askBirthday('你的生日', s.birth);
  if (!birth) return;
  s.birth = birth;
  s.update();
  if (birthToAge(s.birth) >= OLDEST)
    showToastWidget('你填写的年龄较大，请确认是否是你的真实年龄。填写真实年龄，相亲成功率会有很大提升!', {
      duration: 4000,
    });
  if (!s.marriageStatus) await pickMarriage(s);
}

/** A sheet that is closed without a choice counts as the answer that it showed as selected. */
export async function pickMarriage(s: FillInfoController) {
  const selected = s.marriageStatus || MARRIAGE[0];
  s.marriageStatus = (await showNewChooseContentPage({ title: '婚姻状况', items: MARRIAGE, selected })) ?? selected;
  s.update();
  if (!s.birth) await pickBirthday(s);
}

/** The pronoun for the user's future partner. */
export const partner = ({ gender }: FillInfoController) => (gender === Gender.male ? '她' : '他');

export async function pickFriendAge(s: FillInfoController) {
  const ages = await askAges(`${partner(s)}多大了`, s.friendsAge ? agesOf(s.friendsAge) : s.proposedAges);
  if (!ages) return;
  const { min, max } = agesOf(ages);
  trackFillInfoLoginConditionAge(max, min);
  s.friendsAge = ages;
  s.update();
  await (s.friendsLocations ? s.savePartner() : pickLocation(s));
}

export async function pickLocation(s: FillInfoController) {
  const location = await askProvince(`${partner(s)}现在在哪`, s.friendsLocations);
  if (!location) return;
  trackFillInfoLoginConditionLocation(location);
  s.friendsLocations = location;
  s.update();
  await (s.friendsAge ? s.savePartner() : pickFriendAge(s));
}
