/*
 * Filters the user's friends by nickname while the user types, and opens a chat with the one who
 * is tapped. The page has a FriendRows model of its own and sends no search to the server: the
 * rows are filtered anew at each render, so friends from a later page join the results once it has
 * loaded. placeIn decides who matches and also where Found highlights the match.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import type { FriendUserModel } from '#/model/listed_users';
import { FriendRows } from './friend_rows';
import { talkTo } from './talk';

/** Finds friends by name among those that are loaded. */
export default function FriendSearchPage() {
  const route = useRoute();
  const list = useModel(() => new FriendRows('myFriends'));
  const [keyword, setKeyword] = useState('');
  // An empty keyword is found at 0 in any nickname, so the whole list shows before the user types.
  // The trimmed keyword must be the same one that Found receives, or the highlight wouldn't fit
  // the filter.
  const found = list.rows.filter(({ nick }) => placeIn(nick, keyword.trim()) >= 0);
  return (
    <View style={[s.page, { paddingTop: screen.top }]}>
      <View style={s.head}>
        <View style={s.box}>
          <Icon name="magnifying-glass-bold" size={16} color={colors.faint} />
          <Input
            value={keyword}
            onChangeText={setKeyword}
            size={14}
            placeholder="搜索昵称"
            aria-label="昵称"
            autoFocus
            style={s.input}
          />
          {!!keyword && (
            <Tap role="button" aria-label="清空" hitSlop={6} onPress={() => setKeyword('')} style={s.clear}>
              <Icon name="x-bold" size={12} color={colors.faint} />
            </Tap>
          )}
        </View>
        <Tap role="button" onPress={() => route.close()} style={s.cancel}>
          <Txt size={14} color={colors.muted}>
            取消
          </Txt>
        </Tap>
      </View>
      <RowsView
        list={list}
        data={found}
        nobody="没有找到相关好友"
        row={(user) => <Found user={user} keyword={keyword.trim()} />}
      />
    </View>
  );
}

/**
 * Position of the keyword in the nickname regardless of case, or -1: "ANN" in "Joanna" gives 2.
 */
const placeIn = (nick: string, keyword: string) => nick.toLowerCase().indexOf(keyword.toLowerCase());

/**
 * Expects a keyword that occurs in the nickname, which the filter of the page ensures; with -1 the
 * slices below would cut the name in the wrong places.
 */
function Found({ user, keyword }: { user: FriendUserModel; keyword: string }) {
  const { nick, portrait } = user;
  // The nickname is cut into three pieces by position, so it keeps its own capitals. For "Joanna"
  // and "ANN", at is 2 and end is 5, giving "Jo", "ann" in the accent colour, and "a". With an
  // empty keyword both are 0 and the whole name is in the last piece.
  const at = placeIn(nick, keyword);
  const end = at + keyword.length;
  return (
    <Tap guard role="button" onPress={() => talkTo(user)} style={s.row}>
      <Img src={portrait} width={40} height={40} radius={20} placeholder="images/avatar_default.png" />
      <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
        {nick.slice(0, at)}
        <Txt size={16} weight={600} color={colors.accent}>
          {nick.slice(at, end)}
        </Txt>
        {nick.slice(end)}
      </Txt>
    </Tap>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  head: { height: 56, paddingLeft: 16, flexDirection: 'row', alignItems: 'center' },
  box: {
    flex: 1,
    height: 40,
    paddingLeft: 14,
    gap: 6,
    borderRadius: 20,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.ground,
  },
  input: { flex: 1, height: 40 },
  clear: { width: 34, height: 40, alignItems: 'center', justifyContent: 'center' },
  cancel: { height: 44, paddingHorizontal: 14, justifyContent: 'center' },
  row: { height: 60, paddingHorizontal: 16, gap: 10, flexDirection: 'row', alignItems: 'center' },
  nick: { flex: 1 },
});
