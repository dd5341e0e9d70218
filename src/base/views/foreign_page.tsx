import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { openOutside } from '#/platform/device/open_outside';
import { siteOf } from '../origin';
import { Icon } from './icon';
import { Tap } from './tap';
import { Txt } from './txt';

/** Stands for a page of another site, with a button that opens it in the phone's browser. */
export const ForeignPage = ({ url }: { url: string }) => (
  <View style={s.page}>
    <Icon name="link-bold" size={28} color={colors.faint} />
    <Txt size={18} weight={600} color={colors.ink} style={s.site}>
      {siteOf(url)}
    </Txt>
    <Txt size={14} color={colors.muted} style={s.words}>
      这是其他网站的网页，请在浏览器中查看
    </Txt>
    <Tap guard role="button" onPress={() => void openOutside(url)} style={s.open}>
      <Txt size={16} weight={600} color={colors.white}>
        用浏览器打开
      </Txt>
    </Tap>
  </View>
);

const s = sheet({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 32,
    backgroundColor: colors.card,
  },
  site: { marginTop: 14, textAlign: 'center' },
  words: { marginTop: 8, textAlign: 'center' },
  open: {
    height: 46,
    marginTop: 28,
    paddingHorizontal: 36,
    borderRadius: 23,
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
});
