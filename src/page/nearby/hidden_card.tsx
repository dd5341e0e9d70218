import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { emiter } from '#/base/events';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { Act } from '#/control/act';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { Dadavav } from '#/model/dadavav';

/** In place of the lists while the user hides from people nearby. */
export function HiddenCard() {
  const show = useModel(
    () =>
      new Act(async () => {
        await PrivacyGlobalManager.instance.openPrivacy(true);
        emiter.emit('config_global_privacy');
      }),
  );
  return (
    <View style={s.page}>
      <View style={s.card}>
        <View>
          <Img
            src={Dadavav.instance.currentLogonUser?.portrait}
            placeholder="images/avatar_default.png"
            width={60}
            height={60}
            radius={30}
          />
          <Img src="images/quelvar_hiding_status.png" width={18} height={18} style={s.mark} />
        </View>
        <Txt size={16} weight={500} color={colors.ink} style={s.title}>
          隐身中
        </Txt>
        <Txt size={14} color={colors.muted}>
          隐身后附近的人将无法看到你
        </Txt>
        <JhButton
          text="取消隐身"
          act={show}
          width={137}
          onPressed={() => void show.run()}
          style={s.button}
          size="medium"
        />
      </View>
      <PeopleToCome count={4} />
    </View>
  );
}

/** Placeholders for cards of people. */
export const PeopleToCome = ({ count }: { count: number }) => (
  <View>
    {Array.from({ length: count }, (_, i) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: they are all the same
      <Img key={i} src="images/quelvar_placeholder_status.png" width={375} height={111.5} style={s.clear} />
    ))}
  </View>
);

const s = sheet({
  page: { flex: 1, overflow: 'hidden' },
  card: {
    marginHorizontal: 12,
    marginBottom: 20,
    paddingVertical: 24,
    borderRadius: 16,
    alignItems: 'center',
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  mark: { position: 'absolute', right: 0, bottom: 0, backgroundColor: 'transparent' },
  title: { marginTop: 12, marginBottom: 4 },
  button: { marginTop: 18 },
  clear: { backgroundColor: 'transparent' },
});
