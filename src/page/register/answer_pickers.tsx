import { useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { showSheet, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { DateTimePickerAdapter } from '#/base/views/date_picker_adapter';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Picker } from '#/base/views/picker';
import { type PickerAdapter, StringPickerAdapter, StringPickerColumn } from '#/base/views/picker_adapters';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showNewChooseContentPage } from '#/components/dialog/choose_content_page';
import { JhButton } from '#/components/jh_button';
import { trackFillInfoLoginConditionAge, trackFillInfoLoginConditionLocation } from '#/control/track/track_avatar';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { provincesData } from '#/utils/provinces';
import { birthToAge } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { type FillInfoController, LIKELY_AGE, MARRIAGE, OLDEST, YOUNGEST } from './fill_info_controller';

// The questions that are answered with a sheet. An answer leads on to the next question that is still open.

const UNKNOWN_AGE = 999;

export async function pickBirthday(s: FillInfoController) {
  maidianApi.upload('gender_click_age', 'click', {}, { realTime: true });
  const today = new Date(Dadavav.instance.getServerTimestampInMilliseconds());
  const year = today.getFullYear();
  const { realAge = UNKNOWN_AGE } = Dadavav.instance.currentLogonUser ?? {};
  const oldest = realAge > 0 && realAge !== UNKNOWN_AGE ? realAge + 1 : OLDEST;
  const adapter = new DateTimePickerAdapter({
    minValue: new Date(year - oldest, 0, 1),
    maxValue: new Date(year - YOUNGEST, today.getMonth(), today.getDate()),
    value: s.birth ? new Date(`${s.birth}T00:00`) : new Date(year - LIKELY_AGE, 0, 1),
  });
  if (!(await choose('你的生日', adapter))) return;
  s.birth = adapter.toString().slice(0, 10);
  s.update();
  if (birthToAge(s.birth) >= OLDEST)
    showToastWidget('你填写的年龄较大，请确认是否是你的真实年龄。填写真实年龄，相亲成功率会有很大提升!', {
      duration: 4000,
    });
  if (!s.marriageStatus) await pickMarriage(s);
}

/** Whoever closes the sheet means what it showed as chosen. */
export async function pickMarriage(s: FillInfoController) {
  const selected = s.marriageStatus || MARRIAGE[0];
  s.marriageStatus = (await showNewChooseContentPage({ title: '婚姻状况', items: MARRIAGE, selected })) ?? selected;
  s.update();
  if (!s.birth) await pickBirthday(s);
}

/** 她 or 他, whom the user looks for. */
export const partner = ({ gender }: FillInfoController) => (gender === Gender.male ? '她' : '他');

const AGES = Array.from({ length: OLDEST - YOUNGEST + 1 }, (_, i) => `${YOUNGEST + i}岁`);

export async function pickFriendAge(s: FillInfoController) {
  const before = s.friendsAge.match(/\d+/g) ?? s.proposedAges;
  const columns = before.map((age) => new StringPickerColumn(AGES, `${age}岁`));
  const ages = (await choose(`${partner(s)}多大了`, new StringPickerAdapter(columns)))?.map((age) =>
    Number.parseInt(age, 10),
  );
  if (!ages) return;
  const [least, most] = [Math.min(...ages), Math.max(...ages)];
  trackFillInfoLoginConditionAge(most, least);
  s.friendsAge = `${least}-${most}周岁`;
  s.update();
  await (s.friendsLocations ? s.savePartner() : pickLocation(s));
}

const ANYWHERE = '不限';

export async function pickLocation(s: FillInfoController) {
  const places = new StringPickerColumn([ANYWHERE, ...Object.values(provincesData)], s.friendsLocations || ANYWHERE);
  const [location] = (await choose(`${partner(s)}现在在哪`, new StringPickerAdapter([places]))) ?? [];
  if (!location) return;
  trackFillInfoLoginConditionLocation(location);
  s.friendsLocations = location;
  s.update();
  await (s.friendsAge ? s.savePartner() : pickFriendAge(s));
}

/** The chosen rows; nothing where the sheet was closed without a choice. */
const choose = (title: string, adapter: PickerAdapter) =>
  showSheet<string[]>(<AnswerSheet title={title} adapter={adapter} />);

function AnswerSheet({ title, adapter }: { title: string; adapter: PickerAdapter }) {
  const route = useRoute();
  const [picker] = useState(() => new Picker({ adapter, hideHeader: true, selectedTextStyle: styles.selected }));
  return (
    <Panel radius={20} foot={20}>
      <View style={styles.header}>
        <Txt size={16} weight={600} color={colors.ink}>
          {title}
        </Txt>
        <Tap role="button" aria-label="关闭" onPress={() => route.close()} style={styles.close}>
          <Img src="images/task_close.png" width={30} height={30} />
        </Tap>
      </View>
      {picker.makePicker()}
      <JhButton
        text="确认"
        onPressed={() => route.close(picker.getSelectedValues())}
        color={colors.accent}
        width={240}
        height={44}
        size={17}
        style={styles.confirm}
      />
    </Panel>
  );
}

const styles = sheet({
  header: { height: 60, alignItems: 'center', justifyContent: 'center' },
  close: { position: 'absolute', left: 10, top: 15 },
  selected: { fontWeight: 500 },
  confirm: { marginTop: 8, alignSelf: 'center' },
});
