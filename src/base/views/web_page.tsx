import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { WebView, type WebViewMessageEvent } from 'react-native-webview';
import { isTrusted, originOf } from '#/base/origin';
import { onOnline } from '#/platform/device/on_online';
import { openOutside } from '#/platform/device/open_outside';
import { takeSoundBack } from '#/platform/media/sound_session';
import { randomHex } from '#/platform/random_hex';
import { ForeignPage } from './foreign_page';
import { NoData } from './no_data';
import { Tap } from './tap';

export interface WebPageHandle {
  /** The address that is shown now. */
  readonly address: string;
  /** Runs a script in the page; with an origin, only while a page of that site is shown. */
  run(script: string, origin?: string): void;
  reload(): void;
  /** One step back in the page's own history; false if there is none. */
  back(): boolean;
  /** Makes the present page the first one of the history. */
  forgetHistory(): void;
}

export interface WebPageProps {
  url: string;
  /**
   * What the page may say to the app: `NAME.postMessage(text)` in a page reaches the function of that name. `origin` is
   * the site that says it: "https://site:1234", or nothing where that isn't sure. A page can lead to any other.
   */
  channels?: Record<string, (message: string, origin: string) => void>;
  onLoaded?: (address: string) => void;
  /** A small page shows nothing if it can't be loaded. */
  isSmall?: boolean;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<WebPageHandle>;
}

/**
 * A web page, with a transparent background. On Android every page in it could use the app's permissions for camera,
 * microphone and place: only pages of trusted sites are shown here.
 */
export function WebPage(props: WebPageProps) {
  const [redirect, setRedirect] = useState<{ from: string; to: string }>();
  /** The address that couldn't be loaded. */
  const [lost, setLost] = useState<string>();
  const [restarts, setRestarts] = useState(0);
  const { url, isSmall } = props;
  useEffect(() => (lost ? onOnline(() => setLost(undefined)) : undefined), [lost]);
  const shown = redirect?.from === url ? redirect.to : url;
  if (!isOwn(shown)) return <ForeignPage url={shown} />;
  if (lost === url) return isSmall ? null : <LostPage retry={() => setLost(undefined)} />;
  return (
    <OwnPage
      key={`${restarts} ${url}`} // an iPhone's view never forgets its history: another page gets a new one
      {...props}
      onForeign={(to) => setRedirect({ from: url, to })}
      onLost={() => setLost(url)}
      onEnded={() => setRestarts(restarts + 1)}
    />
  );
}

const isOwn = (address: string) => isTrusted(address) || /^(about:|chrome-error:|$)/.test(address);

const LostPage = ({ retry }: { retry: () => void }) => (
  <Tap role="button" onPress={retry} style={s.lost}>
    <NoData text="网页没有加载出来，点击重试" picture="images/load_failed.png" top={0} />
  </Tap>
);

/** False for links to other sites and apps, which open outside of the app. Frames within a page may load any site. */
function staysHere({ url, isTopFrame }: { url: string; isTopFrame?: boolean }): boolean {
  if (isOwn(url) || (isTopFrame === false && /^https?:/i.test(url))) return true;
  void openOutside(url);
  return false;
}

interface OwnPageProps extends WebPageProps {
  /** The page has led to another site in a way that doesn't call `staysHere`, such as a form. */
  onForeign: (address: string) => void;
  onLost: () => void;
  /** The system has ended the page's process to free memory: the view stays white. */
  onEnded: () => void;
}

function OwnPage({ url, channels = {}, onLoaded, onForeign, onLost, onEnded, style, ref }: OwnPageProps) {
  const view = useRef<WebView>(null);
  const now = useRef({ address: url, canGoBack: false });
  /** Proves that a message is from the page itself: old Androids report those of foreign frames as the page's own. */
  const [secret] = useState(() => randomHex(8));
  useEffect(() => takeSoundBack, []); // on iPhones a page with sound takes the audio session from the room

  useImperativeHandle(ref, () => ({
    get address() {
      return now.current.address;
    },
    run(script, origin) {
      if (origin !== undefined && origin !== originOf(now.current.address)) return;
      view.current?.injectJavaScript(`${script}\ntrue;`); // the view needs a serializable result
    },
    reload: () => view.current?.reload(),
    back() {
      const { canGoBack } = now.current;
      if (canGoBack) view.current?.goBack();
      return canGoBack;
    },
    forgetHistory() {
      setTimeout(() => {
        now.current.canGoBack = false;
        view.current?.clearHistory?.();
      }); // after the events of the page that has just loaded
    },
  }));

  const receive = ({ nativeEvent }: WebViewMessageEvent) => {
    const [name = '', message = '', proof] = partsOf(nativeEvent.data);
    if (proof !== secret) return;
    const origin = originOf(nativeEvent.url); // of the frame that speaks, which a foreign page may have around it
    if (Object.hasOwn(channels, name))
      channels[name]?.(message, origin === originOf(now.current.address) ? origin : '');
  };

  return (
    <View style={[s.box, style]}>
      <WebView
        ref={view}
        source={{ uri: url }}
        injectedJavaScriptBeforeContentLoaded={channelScript(Object.keys(channels), secret)}
        onMessage={receive}
        originWhitelist={['*']} // the view would ask about the others whether there is an app for them, and hear no
        onShouldStartLoadWithRequest={staysHere}
        // Links that open a new window: Android would open an invisible one.
        onOpenWindow={({ nativeEvent: { targetUrl: to } }) => {
          if (staysHere({ url: to })) view.current?.injectJavaScript(`location.href = ${JSON.stringify(to)};\ntrue;`);
        }}
        onNavigationStateChange={({ url: address, canGoBack }) => {
          now.current = { address, canGoBack };
          if (!isOwn(address)) onForeign(address);
        }}
        textZoom={100} // Android would enlarge letters in boxes that stay as they are
        mediaCapturePermissionGrantType="grantIfSameHostElseDeny"
        onLoad={({ nativeEvent }) => onLoaded?.(nativeEvent.url)}
        onError={onLost}
        onHttpError={({ nativeEvent }) => void (nativeEvent.statusCode >= 500 && onLost())}
        onRenderProcessGone={onEnded}
        onContentProcessDidTerminate={onEnded}
        mediaPlaybackRequiresUserAction={false}
        allowsInlineMediaPlayback
        style={s.page}
      />
    </View>
  );
}

const channelScript = (names: string[], secret: string) => `
for (const name of ${JSON.stringify(names)})
  window[name] = {
    postMessage: (text) => window.ReactNativeWebView.postMessage(JSON.stringify([name, String(text), '${secret}'])),
  };
true;`;

/** Channel, text and proof of a message. Pages can send anything. */
function partsOf(data: string): string[] {
  try {
    return JSON.parse(data).map(String);
  } catch {
    return [];
  }
}

const s = StyleSheet.create({
  box: { width: '100%', height: '100%' },
  page: { backgroundColor: 'transparent' },
  lost: { flex: 1, justifyContent: 'center' },
});
