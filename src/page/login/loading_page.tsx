import { StatusBar, StyleSheet, View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';

/** The app's name, from the first moment until it is known where to go. */
export function LoadingPage() {
  return (
    <View style={[StyleSheet.absoluteFill, s.page, { paddingBottom: w(44) + screen.bottom }]}>
      <StatusBar barStyle="dark-content" />
      <Img src="images/loading_splash_focus.png" width={64} style={s.emblem} />
      <View>
        <Txt size={24} weight={700} color={colors.ink} style={s.name}>
          同城暖柚
        </Txt>
        <Txt size={12} color={colors.faint}>
          认真的人，值得遇见
        </Txt>
      </View>
    </View>
  );
}

const s = sheet({
  page: { flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'center', backgroundColor: colors.card },
  emblem: { marginRight: 12 },
  name: { marginBottom: 4 },
});
