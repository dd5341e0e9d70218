import { useEffect, useRef } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Input, type InputHandle } from '#/base/views/input';
import { NoData } from '#/base/views/no_data';
import { PagedList } from '#/base/views/paged_list';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { NotLoaded } from '#/components/not_loaded';
import { UserSearchUidInfoWidget } from '#/components/user_uid/user_uid';
import { visit } from '#/control/track/event';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { HOME } from '#/features/room/room_pages';
import { UserInfo } from '#/model/user';
import type { UserBase } from '#/model/user_base';
import { SearchState } from './search_state';

const trackShow = visit('search_show');

/** Finds people by their number or nickname. */
export default function SearchPageWidget() {
  const search = useModel(() => new SearchState());
  const field = useRef<InputHandle>(null);
  useEffect(() => {
    trackShow();
    const timer = setTimeout(() => field.current?.focus(), 100);
    return () => clearTimeout(timer);
  }, []);
  const { keyword, found, hasFailed, isNobody } = search;
  return (
    <View style={[s.page, { paddingTop: screen.top }]}>
      <View style={s.head}>
        <View style={s.box}>
          <Img src="images/search_icon.png" width={18} height={18} style={s.clear} />
          <Input
            ref={field}
            value={keyword}
            onChangeText={search.type}
            onSubmitEditing={search.remember}
            returnKeyType="search"
            enterKeyHint="search"
            size={14}
            placeholder="输入红娘暖柚号/昵称搜索"
            style={s.input}
          />
        </View>
        <Tap role="button" onPress={() => nav.popUntil(HOME)} style={s.cancel}>
          <Txt size={14} color={colors.muted}>
            取消
          </Txt>
        </Tap>
      </View>
      {hasFailed ? (
        <NotLoaded what="搜索结果" isLarge retry={search.retry} style={s.failed} />
      ) : isNobody ? (
        <NoData text="无搜索结果" hint="换个昵称或暖柚号试试" top={90} />
      ) : (
        <PagedList
          data={found}
          row={(user) => <Found user={user} search={search} />}
          header={!keyword && search.history.length > 0 && <History search={search} />}
          empty={
            keyword ? (
              <ActivityIndicator color={colors.accentSoft} style={s.failed} />
            ) : (
              !search.history.length && (
                <NoData picture="images/noFriendsPlace.png" text="输入昵称或暖柚号，找到想认识的人" top={90} />
              )
            )
          }
          onScroll={() => field.current?.blur()}
        />
      )}
    </View>
  );
}

const History = ({ search }: { search: SearchState }) => (
  <View>
    <View style={s.title}>
      <Txt size={14} weight={600} color={colors.ink}>
        搜索历史
      </Txt>
      <Tap role="button" onPress={search.forget} style={s.forget}>
        <Img src="images/search_delete_icon.png" width={16} height={16} style={s.clear} />
        <Txt size={12} color={colors.faint}>
          清除
        </Txt>
      </Tap>
    </View>
    <Strip keyboardShouldPersistTaps="handled" contentContainerStyle={s.chips}>
      {search.history.map((text) => (
        <Tap key={text} role="button" onPress={() => search.searchAgain(text)} style={s.chip}>
          <Txt size={12} color={colors.muted} lines={1}>
            {text}
          </Txt>
        </Tap>
      ))}
    </Strip>
  </View>
);

function Found({ user, search }: { user: UserBase; search: SearchState }) {
  const { nick = '', uid, niceNumber = 0, numberType, useStatus } = user;
  const isPretty = niceNumber !== 0 && numberType !== 1 && useStatus !== 0;
  return (
    <Tap guard role="button" onPress={() => search.open(user)} style={s.found}>
      <UserAvatar
        user={UserInfo.fromUserBase(user)}
        size={56}
        fromPage="search_page"
        tagHeight={16}
        showOnliveText={false}
      />
      <View style={s.about}>
        <Txt size={18} color={colors.ink} lines={1}>
          <Matched text={nick} keyword={search.keyword} size={18} />
        </Txt>
        {isPretty ? (
          <UserSearchUidInfoWidget niceNumber={niceNumber} />
        ) : (
          <Txt size={12} color={colors.faint} lines={1}>
            暖柚号：
            <Matched text={String(uid)} keyword={search.keyword} size={12} />
          </Txt>
        )}
      </View>
    </Tap>
  );
}

/** A text in which the first match stands out. */
function Matched({ text, keyword, size }: { text: string; keyword: string; size: number }) {
  const at = text.indexOf(keyword);
  if (at < 0) return text;
  return (
    <>
      {text.slice(0, at)}
      <Txt size={size} color={colors.accent}>
        {keyword}
      </Txt>
      {text.slice(at + keyword.length)}
    </>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  head: { height: 56, paddingLeft: 16, flexDirection: 'row', alignItems: 'center' },
  box: {
    flex: 1,
    height: 40,
    paddingHorizontal: 14,
    gap: 6,
    borderRadius: 20,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.ground,
  },
  clear: { backgroundColor: 'transparent' },
  input: { flex: 1, height: 40 },
  cancel: { height: 44, paddingHorizontal: 14, justifyContent: 'center' },
  title: { height: 44, paddingLeft: 16, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  forget: { height: 44, paddingHorizontal: 16, gap: 3, flexDirection: 'row', alignItems: 'center' },
  chips: { paddingHorizontal: 16, gap: 10 },
  chip: {
    maxWidth: 160,
    height: 36,
    paddingHorizontal: 16,
    borderRadius: 18,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  failed: { marginTop: 150 },
  found: { height: 76, paddingHorizontal: 16, gap: 12, flexDirection: 'row', alignItems: 'center' },
  about: { flex: 1, gap: 4, alignItems: 'flex-start' },
});
