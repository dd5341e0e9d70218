/*
 * Shows the sheet where songs are picked: a search bar on top, and below it either the tabs, the
 * search history or the search results. `contentShowType` of the search controller decides between
 * these, so typing and clearing in the bar changes the content without the page holding a state of
 * its own. Each tab makes its own `ChooseSongList` on the room's song controller, through which
 * song events reach the rows.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { RowsView } from '#/components/rows_view';
import { H_Tab, H_TabBar } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { TrackKtv } from '#/control/track/track_ktv';
import { LiveRoomChooseSongFrame, showSongSheet } from '#/features/song_requests/song_frame';
import type { ChatViewProps } from '../in_karaoke';
import type { ChatRoomController } from '../karaoke_feature';
import { ChooseSongList, type ChooseSongPageShowType } from './choose_song_list';
import { ChooseSongSearchBar } from './search_bar';
import { SearchHistory, SearchResults } from './search_pages';
import { KtvSearchSongController } from './search_song_controller';
import { SongItemWrap } from './song_row';

export const showChooseSongPage = (chat: ChatRoomController) => showSongSheet(<ChooseSongPage chat={chat} />);

/** The songs of the room, and the search for others. */
function ChooseSongPage({ chat }: ChatViewProps) {
  // Made here and not in the views below, which come and go with `contentShowType`; the bar, the
  // history and the results have to share one search.
  const search = useModel(() => new KtvSearchSongController(chat.roomInfo.liveId ?? ''));
  return (
    <LiveRoomChooseSongFrame hideBack title="点歌台" height={543}>
      <ChooseSongSearchBar search={search} />
      <View style={s.content}>
        {search.contentShowType === 'songs' && <ChooseSongTab chat={chat} />}
        {search.contentShowType === 'searchHistory' && <SearchHistory search={search} />}
        {search.contentShowType === 'searchNetWork' && <SearchResults chat={chat} search={search} />}
      </View>
    </LiveRoomChooseSongFrame>
  );
}

/**
 * The bar and the pages are both built from this array, and a page's index is looked up in it
 * again, so its order is the order on the screen. `nobody` is the text for an empty list.
 */
const TABS: readonly { kind: ChooseSongPageShowType; title: string; nobody: string }[] = [
  { kind: 'introduce', title: '推荐', nobody: '当前没有推荐歌曲' },
  { kind: 'readyToSing', title: '待唱', nobody: '当前没有待唱歌曲' },
  { kind: 'alreadySing', title: '唱过', nobody: '当前无人唱歌呦~' },
];

/**
 * Unmounted while the history or the results are shown, so the controller and the pages are made
 * anew when the songs come back. Turning to page 2 finds `alreadySing` in `TABS` and is tracked;
 * the other pages aren't.
 */
function ChooseSongTab({ chat }: ChatViewProps) {
  // The initializer runs once, which gives the bar and the pages the same controller through all
  // renders.
  const [controller] = useState(() => new TabController());
  return (
    <>
      <View style={s.tabs}>
        <H_TabBar
          tabs={TABS.map(({ kind, title }) => (
            <View key={kind} style={s.tab}>
              <H_Tab text={title} />
            </View>
          ))}
          controller={controller}
          labelPadding={0}
          labelColor={colors.ink}
          unselectedLabelColor={colors.faint}
          labelStyle={{ size: 16, weight: 600 }}
          unselectedLabelStyle={{ size: 16, weight: 600 }}
          indicator={{ color: colors.accent, width: 3, length: 14 }}
        />
      </View>
      <H_TabBarView
        controller={controller}
        onPageChanged={(page) => void (TABS[page]?.kind === 'alreadySing' && TrackKtv.trackKtvChongchang())}
      >
        {TABS.map(({ kind, nobody }) => (
          <ChooseSongItemPage key={kind} chat={chat} kind={kind} nobody={nobody} />
        ))}
      </H_TabBarView>
    </>
  );
}

interface PageProps extends ChatViewProps {
  kind: ChooseSongPageShowType;
  nobody: string;
}

function ChooseSongItemPage({ chat, kind, nobody }: PageProps) {
  // `kind` is read when the list is made. The key on each page keeps a page from being reused for
  // another kind, which would leave it with the old list.
  const list = useModel(() => new ChooseSongList(chat.songs, kind));
  return (
    <RowsView
      list={list}
      nobody={nobody}
      picture="images/choose_song_place_hold.png"
      top={50}
      row={(song, i) => <SongItemWrap chat={chat} song={song} kind={kind} isFirst={i === 0} />}
      footer={<View style={s.foot} />}
    />
  );
}

/**
 * `overflow` cuts the rows off at the rounded upper corners. The three tabs of 125 take up 375
 * together, and `foot` leaves 59 free below the last row.
 */
const s = sheet({
  content: {
    flex: 1,
    borderTopLeftRadius: 12,
    borderTopRightRadius: 12,
    overflow: 'hidden',
    backgroundColor: colors.card,
  },
  tabs: { height: 50, borderBottomWidth: 0.5, borderColor: colors.line },
  tab: { width: 125 },
  foot: { height: 59 },
});
