import { StyleSheet, View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { BarTagWidget } from '#/features/clubs/club_labels';
import { RewardBoxWidget } from '#/features/clubs/reward_box';
import { TheirWords } from '#/features/links/their_words';
import type { ClubInfoState } from './club_info_state';
import { CornerLevel } from './club_level';

const BAR = 44;
const NOTHING = '这个吧主很懒，什么都没有留下';

interface ClubHeadProps {
  about: ClubInfoState;
  /** Space above the buttons, in points. */
  top: number;
  onMore: () => void;
}

/** A club's name and introduction over its picture. */
export function ClubHead({ about, top, onMore }: ClubHeadProps) {
  const route = useRoute();
  const { club, isMember, isLoaded } = about;
  return (
    <View style={[s.head, { paddingTop: top }]}>
      <Img src={club.showPortrait} blur={15} style={StyleSheet.absoluteFill} />
      <View style={[StyleSheet.absoluteFill, s.veil]} />
      <View style={s.bar}>
        <Button icon="caret-left-bold" label="返回" onPress={() => route.close()} />
        {isMember && <Button icon="dots-three-bold" label="更多" onPress={onMore} />}
      </View>
      <View style={s.club}>
        <Img src={club.showPortrait} width={64} height={64} radius={32} placeholder="images/avatar_default.png" />
        <View style={s.name}>
          <Txt size={20} weight={600} color={colors.white} lines={1}>
            {club.title}
          </Txt>
          {club.label.length > 0 && <BarTagWidget labelList={club.label} />}
        </View>
        {isMember && isLoaded && <RewardBoxWidget club={club} role={about.role} />}
      </View>
      {isMember && isLoaded && DorvZTConfigManager.instance.showCornerLevel && <CornerLevel level={club.level} />}
      <TheirWords
        text={`相亲吧简介：${club.groupDesc || (isLoaded ? NOTHING : '')}`}
        size={14}
        color={colors.white}
        lines={6}
      />
    </View>
  );
}

/** Where the bar with the buttons ends, in points from the top of the page. */
export const headBar = (top: number) => top + w(BAR);

interface ButtonProps {
  icon: IconName;
  label: string;
  onPress: () => void;
}

const Button = ({ icon, label, onPress }: ButtonProps) => (
  <Tap guard role="button" aria-label={label} onPress={onPress} style={s.button}>
    <Icon name={icon} size={22} color={colors.white} />
  </Tap>
);

const s = sheet({
  head: { paddingHorizontal: 16, paddingBottom: 34, gap: 14, overflow: 'hidden', backgroundColor: colors.dusk },
  veil: { backgroundColor: colors.shade },
  bar: { height: BAR, marginHorizontal: -12, marginBottom: -8, flexDirection: 'row', justifyContent: 'space-between' },
  button: { width: 44, height: BAR, alignItems: 'center', justifyContent: 'center' },
  club: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  name: { flex: 1, gap: 8 },
});
