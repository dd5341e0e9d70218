import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { nav, useBack, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { SoftLight } from '#/components/soft_light';
import { FaceTile } from '#/features/new_users/face_tile';
import { openIntroduced } from '#/features/new_users/open_introduced';
import { SkipButton } from '#/features/new_users/skip_button';
import type { UserInfo } from '#/model/user';
import { getAge, getProvince } from '#/utils/user_texts';

/** `host`: matchmakers for a new user. `femaleGuest`: people of the other sex. */
type NewbieRecommendMode = 'host' | 'femaleGuest';

interface HostFemaleRecommendProps {
  mode: NewbieRecommendMode;
  dataList: readonly UserInfo[];
}

const MOST = 5;
/** Height of the card, in design units. Short screens keep room for the buttons. */
const HEIGHT = Math.min(424, (screen.height - screen.top - screen.bottom) / w(1) - 212);

/** Recommends a few people, one at a time. */
export default function HostFemaleRecommendPage({ mode, dataList }: HostFemaleRecommendProps) {
  const route = useRoute();
  const [currentIndex, setCurrentIndex] = useState(0);
  const user = mode === 'host' ? 'new' : 'old'; // for the statistics
  const current = dataList[currentIndex];
  useEffect(() => maidianApi.upload('daily_show', 'click', { user }), [user]);

  const goTo = (index: number) => {
    if (!dataList[index]) return;
    setCurrentIndex(index);
    maidianApi.upload('daily_switch', 'click', { user, way: 'click', position: String(index + 1) });
  };
  const leave = () => {
    maidianApi.upload('daily_click_close', 'click', { user, position: String(currentIndex + 1) });
    if (mode === 'host') nav.reset('/index');
    else route.close();
  };
  useBack(() => {
    leave();
    return true;
  });

  return (
    <View style={s.page}>
      <SoftLight />
      <View style={s.bar}>
        <Txt size={18} weight={600} color={colors.ink}>
          为你推荐优质{mode === 'host' ? '红娘' : '异性'}
        </Txt>
        <SkipButton onPress={leave} style={s.skip} />
      </View>
      {current ? (
        <>
          <View style={s.strip}>
            {dataList.slice(0, MOST).map((one, i) => (
              <Tap key={one.id} role="button" aria-label={one.nick} onPress={() => goTo(i)}>
                <View style={[s.ring, one === current && s.chosen]}>
                  <Img src={one.portrait} width={36} height={36} radius={18} placeholder="images/avatar_default.png" />
                </View>
              </Tap>
            ))}
          </View>
          <View style={s.card}>
            <FaceTile key={current.id} user={current} width={339} height={HEIGHT} radius={20} shade={140}>
              <View style={s.about}>
                <Txt size={24} weight={600} color={colors.white} lines={1}>
                  {current.nick}
                </Txt>
                <Txt size={14} color={colors.white} lines={1}>
                  {getAge(current.age)} | {getProvince(current.location)}
                </Txt>
              </View>
            </FaceTile>
          </View>
          <View style={s.buttons}>
            <Step title="上一个" isOn={currentIndex > 0} onPress={() => goTo(currentIndex - 1)} />
            <JhButton guard text="开始脱单" width={155} onPressed={() => void openIntroduced(current)} />
            <Step title="下一个" isOn={currentIndex < dataList.length - 1} onPress={() => goTo(currentIndex + 1)} />
          </View>
        </>
      ) : (
        <View style={s.nobody}>
          <Img src="images/im_no_group.png" width={180} />
          <Txt size={14} color={colors.faint}>
            暂时没有推荐的用户呦
          </Txt>
        </View>
      )}
    </View>
  );
}

const Step = ({ title, isOn, onPress }: { title: string; isOn: boolean; onPress: () => void }) => (
  <Tap role="button" aria-disabled={!isOn} onPress={onPress} style={[s.step, !isOn && s.off]}>
    <Txt size={14} weight={500} color={colors.muted}>
      {title}
    </Txt>
  </Tap>
);

const s = {
  ...sheet({
    bar: { height: 44, alignItems: 'center', justifyContent: 'center' },
    skip: { position: 'absolute', right: 16, top: 8 },
    strip: { height: 52, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 16, marginTop: 8 },
    ring: { padding: 2, borderRadius: 22, borderWidth: 2, borderColor: 'transparent' },
    chosen: { borderColor: colors.accent },
    card: { marginTop: 12, alignItems: 'center' },
    about: { padding: 20, gap: 6 },
    buttons: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 24, marginHorizontal: 18 },
    step: {
      width: 82,
      height: 56,
      borderRadius: 28,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.ground,
    },
    off: { opacity: 0.4 },
    nobody: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8, paddingBottom: 120 },
  }),
  ...StyleSheet.create({ page: { flex: 1, paddingTop: screen.top, backgroundColor: colors.card } }),
};
