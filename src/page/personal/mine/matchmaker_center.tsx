import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { trackPersonalClickHnCenter } from '#/control/track/track_personal';
import type { UserInfo } from '#/model/user';

/** The level of matchmakers who can have apprentices. */
const EXPERT = 2;

/** Leads matchmakers to their own pages, and masters to their apprentices as well. */
export function PersonalMatchMakerCenter({ me, isMaster }: { me: UserInfo; isMaster: boolean }) {
  if (me.role !== 1 || isProfitHidden()) return null;
  if (isMaster && me.roleLevel === EXPERT)
    return (
      <View style={s.tiles}>
        <Tile picture="host_center" name="红娘中心" words="在这里查看升保级呦！" onPress={openCenter} />
        <Tile picture="master_disciple" name="师徒管理" words="有效管理徒弟，提高收益" onPress={openApprentices} />
      </View>
    );
  return (
    <Gradient colors={gradients.dusk} direction="diagonal" style={s.strip}>
      <View style={s.words}>
        <Img src="images/personal_match_maker_center.png" width={136} height={20} style={s.clear} />
        <Txt size={12} color={colors.pale} lines={1}>
          添加官方督导, 随时随地接受最新资讯
        </Txt>
      </View>
      <JhButton guard text="进入管理" width={72} onPressed={openCenter} size="small" />
    </Gradient>
  );
}

interface TileProps {
  picture: string;
  name: string;
  words: string;
  onPress: () => void;
}

const Tile = ({ picture, name, words, onPress }: TileProps) => (
  <Tap guard sinks role="button" aria-label={name} onPress={onPress}>
    <Img src={`images/${picture}.png`} width={167.5} height={69} style={s.clear} />
    <Txt size={12} color={colors.pale} style={s.below}>
      {words}
    </Txt>
  </Tap>
);

function openCenter() {
  void nav.push('/personal/host_center');
  trackPersonalClickHnCenter();
}

function openApprentices() {
  maidianApi.upload('my_apprentice_management', 'click');
  void nav.push('/personal/master_management');
}

const s = sheet({
  tiles: { flexDirection: 'row', gap: 8, marginHorizontal: 16, marginTop: 4 },
  strip: {
    height: 69,
    marginHorizontal: 16,
    marginTop: 4,
    paddingHorizontal: 14,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  words: { flex: 1, gap: 6 },
  clear: { backgroundColor: 'transparent' },
  below: { position: 'absolute', left: 12, top: 40 },
});
