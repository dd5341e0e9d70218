import { useRef } from 'react';
import { View } from 'react-native';
import { nav, type Route, useBack } from '#/base/navigation';
import { isTrusted, siteOf } from '#/base/origin';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { useKeyboardOverWeb } from '#/base/views/keyboard_over_web';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { WebPage, type WebPageHandle } from '#/base/views/web_page';
import { provideMethods } from '#/platform/channel';

interface Launch {
  url: string;
  title?: string;
  needShowNativeTitleBar?: boolean;
}

provideMethods('com.tesmar.morva/webview', (callBack) => {
  let open: Route | undefined;
  const close = () => {
    if (open) nav.remove(open);
    open = undefined;
  };
  const hear = (message: string, origin: string) => void callBack('javascriptChannelMessage', { message, origin });
  return {
    canLaunch: ({ url }: Launch) => /^https?:/.test(url),
    launch(page: Launch) {
      close();
      void nav.pushView((route) => <LaunchedPage {...page} onMessage={hear} onClose={() => route.close()} />);
      open = nav.current;
      return true;
    },
    closeWebView: close,
  };
});

interface LaunchedPageProps extends Launch {
  onMessage: (message: string, origin: string) => void;
  onClose: () => void;
}

function LaunchedPage({ url, title, needShowNativeTitleBar, onMessage, onClose }: LaunchedPageProps) {
  const page = useRef<WebPageHandle>(null);
  const keyboard = useKeyboardOverWeb();
  useBack(() => !!page.current?.back());
  return (
    <View style={[s.page, { paddingTop: screen.top, paddingBottom: keyboard }]}>
      {needShowNativeTitleBar && (
        <View style={s.bar}>
          <Txt size={18} weight={600} color={colors.ink} lines={1}>
            {isTrusted(url.trim()) ? title : siteOf(url.trim())}
          </Txt>
          <Tap style={s.back} onPress={onClose} accessibilityLabel="返回">
            <Icon name="arrow-left-bold" size={20} />
          </Tap>
        </View>
      )}
      <WebPage ref={page} url={url.trim()} channels={{ QVBridge: onMessage }} style={s.web} />
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.white },
  web: { flexShrink: 1 }, // below the bar
  bar: { height: 48, paddingHorizontal: 56, alignItems: 'center', justifyContent: 'center' },
  back: {
    position: 'absolute',
    left: 0,
    top: 0,
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
