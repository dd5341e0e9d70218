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

export async function pickBirthday(form: FillInfoController) {
  maidianApi.upload('gender_click_age', 'click', {}, { realTime: true });
  const birth = await askBirthday('你的生日', form.birth);
  if (!birth) return;
  form.birth = birth;
  form.update();
  if (birthToAge(form.birth) >= OLDEST)
    showToastWidget('你填写的年龄较大，请确认是否是你的真实年龄。填写真实年龄，相亲成功率会有很大提升!', {
      duration: 4000,
    });
  if (!form.marriageStatus) await pickMarriage(form);
}

/** A sheet that is closed without a choice counts as the answer that it showed as selected. */
export async function pickMarriage(form: FillInfoController) {
  const selected = form.marriageStatus || MARRIAGE[0];
  form.marriageStatus = (await showNewChooseContentPage({ title: '婚姻状况', items: MARRIAGE, selected })) ?? selected;
  form.update();
  if (!form.birth) await pickBirthday(form);
}

/** The pronoun for the user's future partner. */
export const partner = ({ gender }: FillInfoController) => (gender === Gender.male ? '她' : '他');

export async function pickFriendAge(form: FillInfoController) {
  const ages = await askAges(`${partner(form)}多大了`, form.friendsAge ? agesOf(form.friendsAge) : form.proposedAges);
  if (!ages) return;
  const { min, max } = agesOf(ages);
  trackFillInfoLoginConditionAge(max, min);
  form.friendsAge = ages;
  form.update();
  await (form.friendsLocations ? form.savePartner() : pickLocation(form));
}

export async function pickLocation(form: FillInfoController) {
  const location = await askProvince(`${partner(form)}现在在哪`, form.friendsLocations);
  if (!location) return;
  trackFillInfoLoginConditionLocation(location);
  form.friendsLocations = location;
  form.update();
  await (form.friendsAge ? form.savePartner() : pickFriendAge(form));
}
