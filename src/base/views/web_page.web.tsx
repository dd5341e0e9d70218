import { useEffect, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { originOf } from '#/base/origin';
import type { WebPageProps } from '#/base/views/web_page';

/** The app's own site, and the other name under which frames load it: what has another origin can't reach the app. */
const SITE = globalThis.location?.origin ?? '';
const APART = SITE.replace('//localhost', '//web.localhost');

const renamed = (address: string, from: string, to: string) =>
  originOf(address) === from ? to + address.slice(from.length) : address;
const inFrame = (address: string) => renamed(address, SITE, APART);
const inApp = (address: string) => renamed(address, APART, SITE);

const ABILITIES = 'allow-scripts allow-forms allow-modals allow-popups';

/**
 * A page in a frame of its own, which reaches neither the app nor its storage. Browsers don't let the app inject scripts into
 * it: a page that talks to the app loads `/web_page.js`, which does what phones inject.
 */
export function WebPage({ url, channels = {}, onLoaded, style, ref }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const trail = useRef<string[]>([]);
  const latest = useRef({ channels, onLoaded });
  latest.current = { channels, onLoaded };
  const address = () => trail.current.at(-1) ?? url;

  const tell = (script: string, origin?: string) =>
    frame.current?.contentWindow?.postMessage({ run: script }, origin === undefined ? '*' : inFrame(origin));

  useImperativeHandle(ref, () => ({
    get address() {
      return address();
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
    forgetHistory() {
      trail.current.splice(0, trail.current.length - 1);
    },
  }));

  useEffect(() => {
    const receive = ({ source: sender, origin, data }: MessageEvent) => {
      if (!sender || sender !== frame.current?.contentWindow) return;
      if (typeof data?.opened === 'string') trail.current.push(inApp(data.opened));
      if (data?.key === 'Escape' && document.activeElement === frame.current)
        window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
      if (data?.finger) frame.current?.dispatchEvent(felt(data, frame.current));
      const hearers = latest.current.channels;
      if (Object.hasOwn(hearers, data?.channel)) hearers[data.channel]?.(String(data.message), originOf(inApp(origin)));
    };
    window.addEventListener('message', receive);
    return () => window.removeEventListener('message', receive);
  }, []);

  const source = inFrame(url);
  return (
    <View style={[s.box, style]}>
      <iframe
        ref={frame}
        key={url}
        src={source}
        name={Object.keys(channels).join()}
        title="网页"
        // A page of the app's own origin would reach the app: it gets none.
        sandbox={['', SITE].includes(originOf(source)) ? ABILITIES : `${ABILITIES} allow-same-origin`}
        allow="autoplay"
        onLoad={() => latest.current.onLoaded?.(address())}
        style={{ border: 0, width: '100%', height: '100%' }}
      />
    </View>
  );
}

interface Felt {
  /** The name of the event. */
  finger: string;
  x: number;
  y: number;
  screenX: number;
  screenY: number;
}

/** Where the frame's origin lay on the screen when the finger came down: it may follow the finger. */
let corner = { x: 0, y: 0 };

/** Repeats a page's touch event on the frame, so that gestures of the app go on over the page. */
function felt({ finger, x, y, screenX, screenY }: Felt, target: HTMLElement): Event {
  if (/start|down/.test(finger)) {
    const { left, top } = target.getBoundingClientRect();
    corner = { x: left + x - screenX, y: top + y - screenY };
  }
  const place = { clientX: corner.x + screenX, clientY: corner.y + screenY };
  if (finger.startsWith('mouse'))
    return new MouseEvent(finger, { ...place, bubbles: true, buttons: +!/up/.test(finger) });
  const touch = new Touch({ ...place, pageX: place.clientX, pageY: place.clientY, identifier: 1, target });
  const touches = /end|cancel/.test(finger) ? [] : [touch];
  return new TouchEvent(finger, {
    bubbles: true,
    cancelable: true,
    touches,
    targetTouches: touches,
    changedTouches: [touch],
  });
}

const s = StyleSheet.create({ box: { width: '100%', height: '100%' } });
