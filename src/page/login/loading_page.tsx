import { StyleSheet, View } from 'react-native';
import { screen, sheet } from '#/base/screen';
import { Img } from '#/base/views/img';

/** The app's name, from the first moment until it is known where to go. */
export function LoadingPage() {
  return (
    <View style={[StyleSheet.absoluteFill, s.page]}>
      <Img src="images/loading_splash_focus.png" width={375} style={{ marginBottom: screen.bottom }} />
    </View>
  );
}

const s = sheet({ page: { justifyContent: 'flex-end', backgroundColor: '#fffaf3' } });
