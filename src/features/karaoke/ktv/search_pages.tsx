/*
 * Draws the two lists that can take the place of the songs while the user searches: earlier
 * keywords and the songs found. Both only read the controller and redraw with it; taps on a
 * keyword go back to it, to search again or to forget the word, while a found song is left to
 * `SongItemWrap`.
 */
import { FlatList, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { NoData } from '#/base/views/no_data';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { ChatViewProps } from '../in_karaoke';
import type { SearchProps } from './search_bar';
import { SongItemWrap } from './song_row';

/** Earlier searches, the latest first. */
export function SearchHistory({ search }: SearchProps) {
  useRedraw(search);
  // The keyword itself is the row's key, so the list must hold each one once. With 'handled', a
  // tap on a row works at once while the keyboard is open, instead of just closing it.
  return (
    <FlatList
      data={search.searchHistoryList}
      keyExtractor={(keyword) => keyword}
      keyboardShouldPersistTaps="handled"
      renderItem={({ item }) => (
        <View style={s.row}>
          <Tap role="button" onPress={() => void search.searchAgain(item)} style={s.again}>
            <Img src="images/search_history_icon.png" width={20} height={20} style={s.clear} />
            <Txt size={14} color={colors.ink} lines={1} style={s.keyword}>
              {item}
            </Txt>
          </Tap>
          <Tap
            role="button"
            aria-label={`删除${item}`}
            onPress={() => search.deleteSearchHistory(item)}
            style={s.forget}
          >
            <Img src="images/search_history_close.png" width={20} height={20} style={s.clear} />
          </Tap>
        </View>
      )}
    />
  );
}

export function SearchResults({ chat, search }: ChatViewProps & SearchProps) {
  useRedraw(search);
  // A song without an id gets its place as key, such as 'at 3'; an id of 0 still counts as an id.
  // The empty picture also stands there after a first search that failed, as the list is then
  // still empty.
  return (
    <FlatList
      data={search.netSearchDataList}
      keyExtractor={({ id }, i) => String(id ?? `at ${i}`)}
      keyboardShouldPersistTaps="handled"
      renderItem={({ item }) => <SongItemWrap chat={chat} song={item} kind="search" />}
      ListEmptyComponent={<NoData text="换个歌名试试" picture="images/choose_song_place_hold.png" top={50} />}
      ListFooterComponent={<View style={s.foot} />}
    />
  );
}

const s = sheet({
  row: { height: 48, flexDirection: 'row' },
  again: { flex: 1, paddingLeft: 16, gap: 8, flexDirection: 'row', alignItems: 'center' },
  keyword: { flex: 1 },
  forget: { paddingHorizontal: 16, justifyContent: 'center' },
  clear: { backgroundColor: 'transparent' },
  foot: { height: 59 },
});
