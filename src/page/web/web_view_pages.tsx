import { useEffect, useRef } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useEvent, useModel } from '#/base/controller';
import { nav, useBack, useRoute } from '#/base/navigation';
import { isTrusted, siteOf } from '#/base/origin';
import { screen } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { useKeyboardOverWeb } from '#/base/views/keyboard_over_web';
import type { WebPageHandle } from '#/base/views/web_page';
import { CommonHeaderWidget } from '#/components/common_header';
import { DrawingBoard } from '#/components/drawing_board';
import { allowsBack } from '#/features/web/allows_back';
import { tellPage } from '#/features/web/bridge/web_host';
import { BridgedPage } from '#/features/web/bridged_page';
import type { TaskNotificationModel } from '#/model/task';
import { hostPlatform } from '#/platform/host';
import { StatusBarStyle } from '#/plugins/status_bar_style/status_bar_style';
import { backgroundOf } from './background';
import { WebViewState } from './web_view_state';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has completed a task. */
    'task-finish-tip': [TaskNotificationModel];
  }
}

interface WebViewProps {
  url: string;
  /** The back key leads through the page's own history first. */
  canGoBack?: boolean;
}

/** A web page under a title bar. For foreign sites the bar shows the site's name, since anybody could have made the title up. */
export function TitledWebViewPage({ title, ...page }: WebViewProps & { title: string }) {
  const route = useRoute();
  return (
    <View style={s.page}>
      <CommonHeaderWidget
        title={isTrusted(page.url) ? title : siteOf(page.url)}
        onBack={() => route.isCurrent && nav.back()}
      />
      <WebView {...page} />
    </View>
  );
}

/** A web page without a title bar. `showPaddingTop` keeps it below Android's status bar. */
export function HeadlessWebViewPage({ showPaddingTop, ...page }: WebViewProps & { showPaddingTop?: boolean }) {
  const isLower = showPaddingTop && hostPlatform() === 'android';
  return (
    <View style={[s.page, isLower && { paddingTop: screen.top }]}>
      <WebView {...page} background={backgroundOf(page.url)} hearsOfTasks />
    </View>
  );
}

interface InnerProps extends WebViewProps {
  background?: string;
  hearsOfTasks?: boolean;
}

function WebView({ url, canGoBack, background, hearsOfTasks }: InnerProps) {
  const page = useRef<WebPageHandle>(null);
  const state = useModel(() => new WebViewState());
  const keyboard = useKeyboardOverWeb();
  useBack(() => (canGoBack || allowsBack(page.current?.address)) && !!page.current?.back());
  useEvent('task-finish-tip', ([task]) => hearsOfTasks && tellPage(page.current, 'refresh_h5_data', task.toJson()));
  useDarkStatusBar();
  return (
    <View style={[s.whole, { marginBottom: keyboard }]}>
      <DrawingBoard pencil={state.pencil} />
      <View style={[StyleSheet.absoluteFill, { backgroundColor: background ?? colors.card }]}>
        {!background && <Img src="images/bg_webview.png" style={s.waiting} />}
      </View>
      <BridgedPage url={url} page={page} saveQrCode={state.saveQrCode} shareQrCode={state.shareQrCode} />
      {state.isDrawing && (
        <View style={s.busy}>
          <ActivityIndicator color={colors.faint} />
        </View>
      )}
    </View>
  );
}

/** Web pages can leave the status bar of iPhones light. */
function useDarkStatusBar() {
  useEffect(() => {
    if (hostPlatform() !== 'ios') return;
    void StatusBarStyle.initBarStyle();
    return () => void StatusBarStyle.initBarStyle();
  }, []);
}

const s = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.card },
  whole: { flex: 1, overflow: 'hidden' },
  waiting: { flex: 1, backgroundColor: 'transparent' },
  busy: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
