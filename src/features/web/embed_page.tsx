import { useRef, useState } from 'react';
import { Pressable, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useEvent } from '#/base/controller';
import { useBack, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { useKeyboardOverWeb } from '#/base/views/keyboard_over_web';
import { Layer } from '#/base/views/layer';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import type { WebPageHandle } from '#/base/views/web_page';
import { CloseMark } from '#/components/close_mark';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import { RoomAgent } from '#/features/room/room_agent';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import { EmbedPageRecommendItem } from '#/model/live_room_config';
import { getRoomDuvarurTipStatus, setRoomDuvarurTipStatus } from '#/utils/prefs/live_room';
import { readEach } from '#/utils/read_each';
import { allowsBack } from './allows_back';
import { BridgedPage } from './bridged_page';

interface EmbedPageProps {
  url: string;
  /** The back key leads through the page's own history first. Without it, the page's address can still allow that. */
  canGoBack?: boolean;
  /** Of the web page, in design units; 0 for the usual one. */
  height?: number;
}

const USUAL_HEIGHT = 567;

/** A web page in the lower part of the screen, with links to other pages above it. */
export function EmbedPage({ url: first, canGoBack = true, height = 0 }: EmbedPageProps) {
  const [url, setUrl] = useState(first);
  const page = useRef<WebPageHandle>(null);
  const route = useRoute();
  const keyboard = useKeyboardOverWeb();
  useBack((byTouch) => !byTouch && (canGoBack || allowsBack(page.current?.address)) && !!page.current?.back());

  return (
    <View style={{ maxHeight: screen.height - screen.top }}>
      <Pressable tabIndex={-1} onPress={() => route.close()} style={s.strip}>
        <Recommended onOpen={setUrl} />
        <Tap role="button" aria-label="关闭网页" hitSlop={6} onPress={() => route.close()} style={s.close}>
          <CloseMark on="page" />
        </Tap>
      </Pressable>
      <Panel keyboard={keyboard} style={[s.panel, { height: w(height || USUAL_HEIGHT) + (keyboard || screen.bottom) }]}>
        <Img src={`images/bg_webview${isTurntable(url) ? '_turntable' : ''}.png`} style={s.ground} />
        <BridgedPage url={url} page={page} />
      </Panel>
    </View>
  );
}

const isTurntable = (url: string) => url.includes('halvinost-turntable');

/** The links that the page has sent, as far as they are due now. */
function Recommended({ onOpen }: { onOpen: (url: string) => void }) {
  const [entries, setEntries] = useState<readonly EmbedPageRecommendItem[]>([]);
  const [explained, setExplained] = useState<ReadonlySet<string>>(new Set());
  const [roomType] = useState(() => RoomAgent.getLatestJoinRoom()?.roomInfo.roomType);

  useEvent('set_embed_recommend', ([{ list }]) => {
    const now = Dadavav.instance.getServerTimestampInSeconds();
    const shown = readEach(list, EmbedPageRecommendItem).filter((entry) => entry.isShownAt(now));
    const unknown = shown.flatMap(({ title, tips }) => (title && tips && !getRoomDuvarurTipStatus(title) ? title : []));
    unknown.forEach(setRoomDuvarurTipStatus);
    setExplained(new Set(unknown));
    setEntries(shown);
  });

  const open = ({ jumpUrl, track }: EmbedPageRecommendItem) => {
    onOpen(ConfigUrlTool.serviceUrl(jumpUrl));
    if (track) maidianApi.upload(track, 'click', { room_type: roomType ?? '' });
    setEntries([]);
  };
  return (
    <View style={[s.recommended, explained.size > 0 && s.explained]}>
      {entries.map((entry) => (
        <View key={`${entry.id} ${entry.jumpUrl}`}>
          <Tap role="button" aria-label={entry.title} onPress={() => open(entry)}>
            <Img src={entry.icon} width={53} height={53} style={s.clear} />
          </Tap>
          {explained.has(entry.title) && (
            <Layer left={13} top={-40} width={200} untouchable>
              <View style={s.tip}>
                <TipsWithAnimationWidget
                  text={entry.tips}
                  left={10}
                  showAnimate={false}
                  displayTime={3000}
                  callback={() => setExplained(new Set())}
                />
              </View>
            </Layer>
          )}
        </View>
      ))}
    </View>
  );
}

const s = sheet({
  strip: {
    minHeight: 60,
    paddingHorizontal: 10,
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    cursor: 'auto',
  },
  recommended: { flexDirection: 'row', gap: 10, paddingBottom: 3.5, pointerEvents: 'box-none' },
  /** Room for the tip above an icon. */
  explained: { paddingTop: 42 },
  close: { marginBottom: 13 },
  panel: { flexShrink: 1 },
  tip: { alignSelf: 'flex-start' },
  ground: { position: 'absolute', left: 0, right: 0, top: 0, bottom: 0, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
});
