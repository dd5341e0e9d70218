import { useEffect, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { WebPageProps } from '#/base/views/web_page';

/**
 * A page in a frame of its own, which reaches neither the app nor its storage. A browser lets nobody put anything
 * into a foreign page: one that talks to the app loads `/web_page.js`, which plays the phone's part.
 */
export function WebPage({ url, channels = {}, onLoaded, style, ref }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const trail = useRef<string[]>([]);
  const latest = useRef({ channels, onLoaded });
  latest.current = { channels, onLoaded };

  const tell = (script: string) => frame.current?.contentWindow?.postMessage({ run: script }, '*');

  useImperativeHandle(ref, () => ({
    get address() {
      return trail.current.at(-1) ?? url;
    },
    run: tell,
    reload: () => {
      trail.current.pop();
      tell('location.reload()');
    },
    back() {
      if (trail.current.length < 2) return false;
      trail.current.splice(-2);
      tell('history.back()');
      return true;
    },
  }));

  useEffect(() => {
    const receive = ({ source, data }: MessageEvent) => {
      if (!source || source !== frame.current?.contentWindow) return;
      if (typeof data?.opened === 'string') trail.current.push(data.opened);
      const { channels } = latest.current;
      if (Object.hasOwn(channels, data?.channel)) channels[data.channel]?.(String(data.message));
    };
    window.addEventListener('message', receive);
    return () => window.removeEventListener('message', receive);
  }, []);

  return (
    <View style={[styles.box, style]}>
      <iframe
        ref={frame}
        key={url}
        src={url}
        name={Object.keys(channels).join()}
        title="网页"
        sandbox="allow-scripts allow-forms allow-modals allow-popups"
        allow="autoplay"
        onLoad={() => latest.current.onLoaded?.(trail.current.at(-1) ?? url)}
        style={{ border: 0, width: '100%', height: '100%' }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ box: { width: '100%', height: '100%' } });
