import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { nav, showDialog } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Card } from '#/components/dialog/card';
import { trackLevelUpShow } from '#/control/track/track_personal';
import type { UserLevelChangedModel } from '#/model/level';

/** Congratulates the user on a new level, and shows what it brings. */
export function showLevelUp(reached: UserLevelChangedModel) {
  void showDialog(<UserLevelPopupWidget reached={reached} />);
  trackLevelUpShow();
}

function UserLevelPopupWidget({ reached }: { reached: UserLevelChangedModel }) {
  const { level, medal, rightList = [], jumpUrl = '' } = reached;
  const open = () => {
    void nav.push('/headless_h5_page', { page_url: jumpUrl });
    maidianApi.upload('level_up_click', 'click', { level: String(level ?? 0) });
  };
  return (
    <Card width={284} buttons={!!jumpUrl && <Details onPress={open} />}>
      <View style={s.body}>
        <Txt size={18} weight={600} color={colors.ink}>
          恭喜升级为 <Txt color={colors.accent}>LV{level}</Txt>
        </Txt>
        <Txt size={14} color={colors.muted} style={s.line}>
          获得{medal?.name}
        </Txt>
        <Img src={medal?.icon} height={120} style={s.medal} />
        {rightList.length > 0 && (
          <Txt size={14} color={colors.muted} style={s.line}>
            已激活{rightList.length}项特权
          </Txt>
        )}
        <View style={s.rights}>
          {rightList.map((right, i) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the list doesn't change
            <View key={i} role="img" aria-label={right?.name} style={s.right}>
              <Img src={right?.icon} width={48} height={48} fit="contain" style={s.clear} />
            </View>
          ))}
        </View>
      </View>
    </Card>
  );
}

const Details = ({ onPress }: { onPress: () => void }) => (
  <Tap guard role="button" onPress={onPress} style={s.details}>
    <Txt size={18} weight={500} color={colors.accent}>
      查看详情
    </Txt>
  </Tap>
);

const s = sheet({
  body: { paddingTop: 22, paddingBottom: 16, alignItems: 'center' },
  line: { marginTop: 6, lineHeight: 20 },
  clear: { backgroundColor: 'transparent' },
  medal: { marginTop: 8, backgroundColor: 'transparent' },
  rights: { width: 225, marginTop: 10, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 10 },
  right: {
    width: 65,
    height: 65,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.cream,
  },
  details: {
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: 0.5,
    borderColor: colors.line,
  },
});
