import { View } from 'react-native';
import { nav } from '#/base/navigation';
import { type Json, record, text } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { showDialogWithAlpha } from '#/utils/dialog_util';
import { readEach } from '#/utils/read_each';

/** News about the apprentices of a master. */
class MasterTip extends record({ icon: text(''), detail: text('') }) {}

export const masterTips = ({ dynamic }: Json) => readEach(dynamic, MasterTip);

export const showMasterDialog = (tips: readonly MasterTip[]) => showDialogWithAlpha(<MasterDialog tips={tips} />, 0.5);

const MasterDialog = ({ tips }: { tips: readonly MasterTip[] }) => (
  <View style={s.dialog}>
    <Img src="images/master_management.png" width={320} height={105} style={s.clear} />
    <View style={s.panel}>
      {tips.map(({ icon, detail }) => (
        <View key={detail} style={s.tip}>
          <Img src={icon} width={40} height={40} style={s.clear} />
          <Txt size={16} color={colors.ink} style={s.words}>
            {detail}
          </Txt>
        </View>
      ))}
      <JhButton
        guard
        text="去查看"
        width={260}
        onPressed={() => void nav.pushAbove('/index', '/personal/master_management')}
        style={s.button}
      />
    </View>
  </View>
);

const s = sheet({
  dialog: { width: 320 },
  clear: { backgroundColor: 'transparent' },
  panel: {
    padding: 24,
    gap: 16,
    borderBottomLeftRadius: 16,
    borderBottomRightRadius: 16,
    backgroundColor: colors.card,
  },
  tip: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, lineHeight: 22 },
  button: { alignSelf: 'center', marginTop: 4 },
});
