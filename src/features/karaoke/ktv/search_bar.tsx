/*
 * Shows one of two bars above the sheet of songs: a button that only looks like a field while
 * `contentShowType` is 'songs', and a real input otherwise. The text lives in the controller, so
 * each keystroke goes through `updateSearchBarContent` and comes back as `value` with the next
 * redraw.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Input, type InputHandle } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import type { KtvSearchSongController } from './search_song_controller';

export interface SearchProps {
  search: KtvSearchSongController;
}

const HINT = '搜索你想唱的歌曲或歌名';

export function ChooseSongSearchBar({ search }: SearchProps) {
  useRedraw(search);
  // `SearchField` is a component of its own, so its ref exists only while the field does, and no
  // hook here depends on the case. It is redrawn through the `useRedraw` above.
  if (search.contentShowType !== 'songs') return <SearchField search={search} />;
  return (
    <View style={s.bar}>
      <Tap role="button" onPress={search.open} style={s.box}>
        <Img src="images/song_search_icon.png" width={20} height={20} style={s.clear} />
        <Txt size={14} color={colors.faint}>
          {HINT}
        </Txt>
      </Tap>
    </View>
  );
}

/** The keyboard stays closed over earlier searches. */
function SearchField({ search }: SearchProps) {
  const field = useRef<InputHandle>(null);
  const { searchBarContent: text, searchHistoryList, searching } = search;
  // Called without a text, `searchSongContent` takes what the controller holds, which is what the
  // field shows.
  const submit = () => {
    field.current?.blur();
    void search.searchSongContent();
  };
  // `to` is trimmed just as `searchSongContent` trims the keyword it runs with: ' abc ' is 'abc'
  // in both places. `autoFocus` counts at mounting, and `open` has loaded the history by then.
  return (
    <View style={s.bar}>
      <View style={s.box}>
        <ActWords act={searching} to={text.trim()} color={colors.accentSoft}>
          <Img src="images/song_search_icon.png" width={20} height={20} style={s.clear} />
        </ActWords>
        <Input
          ref={field}
          value={text}
          onChangeText={search.updateSearchBarContent}
          onSubmitEditing={submit}
          autoFocus={!searchHistoryList.length}
          returnKeyType="search"
          enterKeyHint="search"
          size={14}
          placeholder={HINT}
          style={s.input}
        />
        {!!text && (
          <Tap role="button" aria-label="清除" hitSlop={10} onPress={search.clear}>
            <Img src="images/song_search_close.png" width={20} height={20} style={s.clear} />
          </Tap>
        )}
      </View>
      <Tap role="button" onPress={search.cancel} style={s.cancel}>
        <Txt size={14} color={colors.muted}>
          取消
        </Txt>
      </Tap>
    </View>
  );
}

const s = sheet({
  bar: { height: 36, marginVertical: 10, paddingHorizontal: 16, flexDirection: 'row' },
  box: {
    flex: 1,
    paddingHorizontal: 12,
    gap: 6,
    borderRadius: 20,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.card,
  },
  clear: { backgroundColor: 'transparent' },
  input: { flex: 1, height: 36 },
  cancel: { paddingLeft: 14, justifyContent: 'center' },
});
