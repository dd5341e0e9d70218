import { StyleSheet, View } from 'react-native';
import { useModel } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { SoftLight } from '#/components/soft_light';
import { SkipButton } from '#/features/new_users/skip_button';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { SelectFriendInfo } from './select_friend_info_state';

/** Shown the day after the registration to users who haven't told yet what partner they look for. */
export default function SelectFriendInfoPage() {
  const state = useModel(() => new SelectFriendInfo(Dadavav.instance.currentLogonUser ?? new UserInfo({})));
  const isAge = state.step === 'age';
  const wheels = (isAge ? state.agePicker : state.cityPicker).makePicker(); // first: the texts below read its selection
  return (
    <View style={s.page}>
      <SoftLight />
      <SkipButton onPress={() => state.skip()} style={s.skip} />
      <Txt size={24} weight={600} color={colors.ink} style={s.title}>
        欢迎回来
      </Txt>
      <Txt size={16} color={colors.muted} style={s.words}>
        选择征友条件，帮你推荐更合适的{state.they}
      </Txt>
      <View style={s.steps}>
        <View style={[s.step, s.done]} />
        <View style={[s.step, !isAge && s.done]} />
      </View>
      <View style={s.summary}>
        <Txt size={16} color={colors.muted}>
          你希望{state.they}
          {isAge ? '的年龄是' : '所在的城市'}
        </Txt>
        <Txt size={18} weight={600} color={colors.accent}>
          {isAge ? state.partnerAgeText : subLocation(state.partnerCityText)}
        </Txt>
      </View>
      <View style={s.space}>{!isShort && <Img src="images/login_people.png" width={320} />}</View>
      <Txt size={16} weight={600} color={colors.ink} style={s.heading}>
        {isAge ? '选择年龄' : '选择城市'}
      </Txt>
      <View key={state.step}>{wheels}</View>
      <JhButton
        guard
        text="确认"
        act={state.confirm}
        onPressed={() => void state.confirm.run()}
        width={260}
        style={s.confirm}
      />
    </View>
  );
}

const isShort = screen.height < w(740);

const SHORT = ['新疆', '宁夏', '香港', '澳门', '广西', '内蒙古', '西藏'];

const subLocation = (province: string) => SHORT.find((name) => province.startsWith(name)) ?? province;

const s = {
  ...sheet({
    skip: { alignSelf: 'flex-end', marginTop: 8, marginRight: 16 },
    title: { marginTop: 12, marginHorizontal: 32 },
    words: { marginTop: 8, marginHorizontal: 32 },
    steps: { flexDirection: 'row', gap: 8, marginTop: 24, marginHorizontal: 32 },
    step: { flex: 1, height: 4, borderRadius: 2, backgroundColor: colors.blush },
    done: { backgroundColor: colors.accent },
    summary: {
      height: 56,
      marginTop: 24,
      marginHorizontal: 32,
      paddingHorizontal: 20,
      borderRadius: 28,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      backgroundColor: colors.card,
    },
    space: { flex: 1, alignItems: 'center', justifyContent: 'center' },
    heading: { marginBottom: 4, textAlign: 'center' },
    confirm: { alignSelf: 'center', marginTop: 8 },
  }),
  ...StyleSheet.create({
    page: { flex: 1, paddingTop: screen.top, paddingBottom: screen.bottom + w(24), backgroundColor: colors.card },
  }),
};
