import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { nav, useBack } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { WebPage, type WebPageHandle } from '#/base/views/web_page';
import type { Json } from '#/model/record';
import { webPlaces } from './web_places';
import type { WebRouteName } from './web_routes';

/** The web page of a route, under a bar with its title or on its own. */
export default function WebRoutePage({ name, args }: { name: WebRouteName; args?: Json }) {
  const [{ url, title, canGoBack, showPaddingTop }] = useState(() => webPlaces[name](args));
  const page = useRef<WebPageHandle>(null);
  useBack(() => !!canGoBack && !!page.current?.back());
  return (
    <View style={[styles.page, (title !== undefined || showPaddingTop) && { paddingTop: screen.top }]}>
      {title !== undefined && (
        <View style={styles.bar}>
          <Tap guard role="button" aria-label="返回" onPress={() => nav.back()} style={styles.side}>
            <Img src="images/leading_back.png" width={30} height={30} />
          </Tap>
          <Txt size={18} color="#1e1e1e" lines={1} style={styles.title}>
            {title}
          </Txt>
          <View style={styles.side} />
        </View>
      )}
      <WebPage ref={page} url={url} style={styles.web} />
    </View>
  );
}

const styles = {
  ...sheet({
    bar: { flexDirection: 'row', alignItems: 'center', height: 44 },
    side: { width: 46, height: 30, paddingHorizontal: 8 },
    title: { flex: 1, textAlign: 'center' },
  }),
  ...StyleSheet.create({ page: { flex: 1, backgroundColor: colors.paper }, web: { flex: 1 } }),
};
