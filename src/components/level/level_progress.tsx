import { View } from 'react-native';
import { userAction } from '#/api/user_action';
import { Controller, useModel } from '#/base/controller';
import { scaled, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { Dadavav } from '#/model/dadavav';
import { UserLevelInfo } from '#/model/user_details';
import { getFormatStrForIntNum } from '#/utils/amount_text';

type LevelProgressTheme = 'light' | 'dark';

/** The user's level. Gifts that the user sends raise it. */
class LevelProgress extends Controller {
  override onInit() {
    this.listen('update_level_info', () => this.update());
    void this.#getLevelInfo();
  }

  async #getLevelInfo() {
    const answer = await userAction.doGetUserLevelInfo();
    const levelInfo = answer.read((told) =>
      UserLevelInfo.fromJson({ ...told, level_label: told.level_icon, p_unlock_num: told.unlock_num }),
    );
    if (levelInfo) Dadavav.instance.changeUser((me) => Object.assign(me, { levelInfo }));
    this.update();
  }

  get info() {
    return Dadavav.instance.currentLogonUser?.levelInfo;
  }
}

/** How far the user is from the next level. */
export function LevelProgressWidget({ theme }: { theme: LevelProgressTheme }) {
  const { info } = useModel(() => new LevelProgress());
  const { level, currentValue, nextDiff } = info ?? {};
  if (level === undefined || currentValue === undefined || nextDiff === undefined) return <View style={s.line} />;
  const isFull = nextDiff === 0;
  const share = isFull ? 1 : Math.max(0, Math.min(1, currentValue / (currentValue + nextDiff)));
  const lower = isFull ? level - 1 : level;
  return (
    <View style={s.line}>
      <Label level={lower} theme={theme} />
      <View style={[s.track, { backgroundColor: theme === 'dark' ? colors.glass : colors.blush }]}>
        <View style={[s.fill, scaled({ width: TRACK * share })]} />
      </View>
      <Label level={lower + 1} theme={theme} />
      <Txt size={10} lines={1} color={theme === 'dark' ? colors.pale : colors.faint} style={s.missing}>
        {isFull ? '已满级' : `差${getFormatStrForIntNum(nextDiff)}钻升级`}
      </Txt>
    </View>
  );
}

const Label = ({ level, theme }: { level: number; theme: LevelProgressTheme }) => (
  <Txt size={10} weight={600} color={theme === 'dark' ? colors.accentSoft : colors.accent} style={s.label}>
    LV.{level}
  </Txt>
);

const TRACK = 190;

const s = sheet({
  line: { height: 30, paddingHorizontal: 12, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  label: { flex: 1, textAlign: 'center' },
  track: { width: TRACK, height: 3, borderRadius: 1.5, overflow: 'hidden' },
  fill: { height: 3, borderRadius: 1.5, backgroundColor: colors.accent },
  missing: { minWidth: 74, textAlign: 'right' },
});
