import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { nav } from '#/base/navigation';
import { Picker } from '#/base/views/picker';
import type { PickerAdapter } from '#/base/views/picker_adapters';
import { type AgeRange, agesBeside, agesSoughtBy, OLDEST, YOUNGEST } from '#/components/answers/ages';
import { agesIn, agesWheels, provinceWheel } from '#/components/answers/ask';
import { Act } from '#/control/act';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { trackFillInfoLoginLikeIgnore } from '#/control/track/track_avatar';
import { updateSelf } from '#/control/user/update_self';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { UNKNOWN_AGE } from '#/model/user_base';
import { showToastWidget } from '#/utils/toast/toast_util';

/** A user's own age counts as one of these, so that the wheels have room for ten years beside it. */
const OWN_AGES: Partial<Record<Gender, readonly [least: number, most: number]>> = {
  [Gender.female]: [20, 69],
  [Gender.male]: [24, 73],
};

/** The ages that the wheels begin with: the stored ones, or those that fit the user's own age. */
export function proposedAges(me: Pick<UserInfo, 'gender' | 'age' | 'friendAges'>): AgeRange {
  if (me.friendAges) return agesSoughtBy(me);
  const own = OWN_AGES[me.gender ?? Gender.unknown];
  if (!own || me.age === UNKNOWN_AGE) return { min: YOUNGEST, max: OLDEST };
  const [least, most] = own;
  return agesBeside(Math.max(least, Math.min(me.age, most)), me.gender);
}

/** Asks for the age and then for the province of the partner that the user looks for. */
export class SelectFriendInfo extends Controller {
  step: 'age' | 'city' = 'age';
  readonly they: '她' | '他';
  readonly agePicker: Picker;
  readonly cityPicker: Picker;

  constructor(readonly me: Pick<UserInfo, 'gender' | 'age' | 'friendAges' | 'friendLocations'>) {
    super();
    this.they = me.gender === Gender.female ? '他' : '她';
    const picker = (adapter: PickerAdapter) =>
      new Picker({ adapter, hideHeader: true, height: 180, itemExtent: 36, onSelect: () => this.update() });
    this.agePicker = picker(agesWheels(proposedAges(me)));
    this.cityPicker = picker(provinceWheel(me.friendLocations));
  }

  override onInit() {
    this.#track('pop_up', 'visit');
  }

  /** What the wheels show. */
  get partnerAgeText() {
    return agesIn(this.agePicker.adapter.getSelectedValues());
  }
  get partnerCityText() {
    return this.cityPicker.adapter.getSelectedValues()[0] ?? '';
  }

  /** The next step follows even if the answer can't be saved. */
  readonly confirm = this.own(
    new Act(async () => {
      const isAge = this.step === 'age';
      const [chosen = ''] = (isAge ? this.agePicker : this.cityPicker).getSelectedValues();
      const city = isAge ? this.me.friendLocations : chosen;
      const answer = await updateSelf({
        friend_ages: this.partnerAgeText,
        ...(city && { friend_locations: city }),
      });
      if (this.closed) return; // the user has skipped the question meanwhile
      if (answer.errorCode !== 0) showToastWidget('保存失败，请稍后重试');
      this.#track('confirm_click', 'click');
      if (!isAge) return leave();
      this.step = 'city';
      this.#track('pop_up', 'visit');
      this.update();
    }),
  );

  skip() {
    trackFillInfoLoginLikeIgnore();
    this.#track('ignore', 'click');
    leave();
  }

  #track(what: string, type: 'visit' | 'click') {
    maidianApi.upload(`new_user_welcom_back_${this.step}_${what}`, type);
  }
}

function leave() {
  const me = Dadavav.instance.currentLogonUser;
  if (!me) return;
  void setRcUser(me);
  nav.reset('/index');
}
