import { askPlace, askProvince } from '#/components/answers/ask';
import { TesmarCustomDatePicker } from '#/components/custom_date_picker';
import { showAgeConditionSelect } from '#/features/whom_to_meet/age_condition_select';
import { showAreaConditionSelect } from '#/features/whom_to_meet/area_condition_select';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { showSwitchLocationPop } from '#/features/whom_to_meet/switch_location_pop';
import { Answers } from './kit';

const conditions = () => `${SelectAgeAndAreaManager.getSelectAge()}，${SelectAgeAndAreaManager.getSelectArea()}`;

const month = () =>
  new Promise((answer) => {
    const [minTime, now] = [new Date(2019, 6, 1), new Date()];
    const tell = (word: string) => (date: Date) => answer(`${word} ${date.getFullYear()}年${date.getMonth() + 1}月`);
    void TesmarCustomDatePicker.showDatePicker({
      currentTime: now,
      minTime,
      maxTime: now,
      onConfirm: tell('完成'),
      onCancel: tell('取消'),
    });
  });

const CASES = {
  地区: { 家乡: () => askPlace('家乡', '浙江省·宁波市'), 可以不限: () => askProvince('对方所在地', '广东') },
  账单: { 月份: month },
  征友条件: {
    年龄: () => showAgeConditionSelect(SelectAgeAndAreaManager.getSelectAge()).then(conditions),
    地区: () => showAreaConditionSelect(SelectAgeAndAreaManager.getSelectArea()).then(conditions),
    换地区: () => showSwitchLocationPop('浙江', '北京'),
  },
};

export default function Choices() {
  return <Answers cases={CASES} />;
}
