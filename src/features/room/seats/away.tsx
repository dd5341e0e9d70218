import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';

/** Over the portrait of a host whose stream is away. */
export const Away = () => (
  <View style={[s.over, s.away]}>
    <Svga src="images/publisher_off_live_status.svga" style={[s.over, s.waves]} />
    <Txt size={12} color={colors.white} style={s.words}>
      {'房主暂时离开\n请稍等'}
    </Txt>
  </View>
);

const s = sheet({
  over: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  away: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.shade },
  waves: { opacity: 0.3 },
  words: { lineHeight: 18, textAlign: 'center' },
});
