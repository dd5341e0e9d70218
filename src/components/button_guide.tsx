import { StyleSheet, View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from './jh_button';

interface ButtonGuideProps {
  /** The explained button, drawn over its original: `top` and `right` are the place of its centre below the status bar. */
  icon: IconName;
  top: number;
  right: number;
  picture: string;
  title: string;
  note: string;
  go: string;
  onGo: () => void;
}

/** Dims the page and explains a button at its upper right. */
export function ButtonGuide({ icon, top, right, picture, title, note, go, onGo }: ButtonGuideProps) {
  const route = useRoute();
  return (
    <View style={[s.guide, { height: screen.height, paddingTop: screen.top }]}>
      <Tap aria-label="关闭" onPress={() => route.close()} style={StyleSheet.absoluteFill} />
      <View style={{ marginTop: w(top - LIGHT / 2), marginRight: w(right - LIGHT / 2) }}>
        <View style={s.light}>
          <Icon name={icon} size={22} color={colors.accent} />
        </View>
        <View style={s.arrow} />
      </View>
      <View style={s.bubble}>
        <Img src={picture} width={48} height={48} fit="contain" style={s.clear} />
        <View style={s.about}>
          <Txt size={16} weight={600} color={colors.ink}>
            {title}
          </Txt>
          <Txt size={12} color={colors.muted}>
            {note}
          </Txt>
        </View>
        <JhButton guard text={go} width={76} size="medium" onPressed={onGo} />
      </View>
    </View>
  );
}

const LIGHT = 40;

const s = sheet({
  guide: { width: 375, alignItems: 'flex-end' },
  light: {
    width: LIGHT,
    height: LIGHT,
    borderRadius: LIGHT / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  arrow: {
    alignSelf: 'center',
    marginTop: 14,
    marginBottom: -8,
    width: 14,
    height: 14,
    borderRadius: 2,
    backgroundColor: colors.card,
    transform: [{ rotate: '45deg' }],
  },
  bubble: {
    alignSelf: 'stretch',
    marginHorizontal: 12,
    padding: 14,
    gap: 10,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.card,
  },
  about: { flex: 1, gap: 3 },
  clear: { backgroundColor: 'transparent' },
});
