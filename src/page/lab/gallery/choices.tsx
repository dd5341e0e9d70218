import { useState } from 'react';
import { View } from 'react-native';
import { emiter } from '#/base/events';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { CityPickers, ShowType } from '#/components/city_picker/city_picker';
import { TesmarCustomDatePicker } from '#/components/custom_date_picker';
import { showAgeConditionSelect } from '#/features/whom_to_meet/age_condition_select';
import { showAreaConditionSelect } from '#/features/whom_to_meet/area_condition_select';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { showSwitchLocationPop } from '#/features/whom_to_meet/switch_location_pop';
import { provincesData } from '#/utils/provinces';
import { Answers, Button, Case } from './kit';

const { provinceCity, provinceCityArea } = ShowType;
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
  地区: {
    家乡: () =>
      CityPickers.showCityPicker({ title: '家乡', showType: provinceCity, provinceCode: '330000', cityName: '宁波市' }),
    到区县: () => CityPickers.showCityPicker({ title: '所在地', showType: provinceCityArea, locationCode: '440305' }),
    可以不限: () =>
      CityPickers.showCityPicker({
        title: '对方所在地',
        showType: provinceCity,
        provincesData: { 100000: '不限', ...provincesData },
      }),
  },
  账单: { 月份: month },
  征友条件: {
    年龄: () => showAgeConditionSelect(SelectAgeAndAreaManager.getSelectAge()).then(conditions),
    地区: () => showAreaConditionSelect(SelectAgeAndAreaManager.getSelectArea()).then(conditions),
    换地区: () => showSwitchLocationPop('浙江', '北京'),
  },
};

export default function Choices() {
  const [place, setPlace] = useState('');
  return (
    <View style={s.whole}>
      <Answers cases={CASES} />
      <Case name="页面里的地区">
        {CityPickers.showCityPickerWrap({
          showType: provinceCity,
          height: 200,
          changeCallBack: ({ provinceName }) => setPlace(`换到${provinceName}`),
          chooseCallBack: ({ provinceName, cityName }) => setPlace(`${provinceName}·${cityName}`),
        })}
        <View style={s.row}>
          <Button name="就这里" run={() => emiter.emit('click_sure')} />
          <Txt size={14} color={colors.muted}>
            {place}
          </Txt>
        </View>
      </Case>
    </View>
  );
}

const s = sheet({ whole: { gap: 18 }, row: { flexDirection: 'row', alignItems: 'center', gap: 12 } });
