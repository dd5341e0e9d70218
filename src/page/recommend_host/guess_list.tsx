/*
 * Shows recommended users in one scrolling list made of two sections: rows for `list.rows`, then
 * cards, two abreast, for `list.pairs`. `GuessPeople` loads both, enters rooms and reports what
 * was seen; the views here pass it the entry with its place in its own section. Since the list
 * counts through both sections, indexes of pairs have to be shifted by the number of rows drawn.
 * `isPair` tells the two kinds of items apart wherever they are handled.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { NoData } from '#/base/views/no_data';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { PageFoot } from '#/components/page_foot';
import { RowsView } from '#/components/rows_view';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserAvatar } from '#/features/avatar/user_avatar';
import type { RecommendLiveRoom } from '#/model/room';
import { getAge, getProvince } from '#/utils/user_texts';
import { GuessPeople, type Pair } from './guess_people';
import { RoomState } from './room_state';

const NOBODY = '暂时没有推荐的用户呦';
const NO_PICTURE = 'images/im_no_group.png';
/** The most rows in the newer look. */
const MOST = 8;

export function RecommendHostWidget({ currentIndex }: { currentIndex: number }) {
  const route = useRoute();
  const list = useModel(() => new GuessPeople());
  // Reported on mount and again if the tab changes; 0 counts as the home page, any other index as
  // the hall.
  useEffect(() => {
    // The server's key ends in a blank.
    maidianApi.upload('guess_list_show', 'visit', { 'enter ': currentIndex ? 'hall' : 'homepage' });
  }, [currentIndex]);
  const isNew = DorvZTConfigManager.instance.isShowNewRecommendHost;
  // The event goes out while this page is still open, and the route closes after it.
  const goOn = () => {
    maidianApi.upload('guess_other_click', 'click');
    emiter.emit('jump_to_live_dating');
    route.close();
  };
  // The newer look cuts the rows here and not in the model, so `list.rows` may be longer than what
  // is drawn. Offsets below must therefore use `rows.length`: with 12 loaded and 8 drawn, the
  // first pair has index 8.
  const rows = isNew ? list.rows.slice(0, MOST) : list.rows;
  // Reports a pair as two entries, numbered from 0 within the cards. With 8 rows, index 9 is the
  // second pair: 2 * (9 - 8) gives 2, so its cards get positions 2 and 3, which `list.shown` sends
  // as 3 and 4.
  const shown = (item: RecommendLiveRoom | Pair, i: number) => {
    if (!isPair(item)) return list.shown(item, i);
    for (const [place, entry] of item.entries()) list.shown(entry, 2 * (i - rows.length) + place);
  };
  // Rows and pairs go in as one `data` array, so the rows must come first for the index arithmetic
  // to hold. The header covers the case of no rows but some pairs, where the list as such is not
  // empty and the cards would otherwise stand without a word about the missing rows.
  return (
    <View style={s.page}>
      <RowsView<RecommendLiveRoom | Pair>
        list={list}
        data={[...rows, ...list.pairs]}
        row={(item, i) =>
          isPair(item) ? (
            <Cards list={list} pair={item} row={i - rows.length} />
          ) : (
            <Row list={list} entry={item} position={i} isNew={isNew} />
          )
        }
        onShown={shown}
        header={!rows.length && list.pairs.length > 0 && <NoData text={NOBODY} picture={NO_PICTURE} top={40} />}
        footer={<View style={s.end} />}
        nobody={NOBODY}
        picture={NO_PICTURE}
        top={40}
      />
      <PageFoot>
        <JhButton text="寻找更多合适异性" guard width={260} onPressed={goOn} />
      </PageFoot>
    </View>
  );
}

/**
 * `position` counts from 0 within the section, rows or cards, and not through the whole list; the
 * model adds 1 when it reports.
 */
interface EntryProps {
  list: GuessPeople;
  entry: RecommendLiveRoom;
  position: number;
}

/**
 * The newer look puts the tag into a chip beside the name and uses the second line for age and
 * province; the older one writes the tag on that second line. When `open` finds the room over, it
 * removes `liveinfo` and updates the list, which takes the words for watching off the row.
 */
function Row({ list, entry, position, isNew }: EntryProps & { isNew: boolean }) {
  const { tag, user } = entry;
  // Given to both the row and the avatar, so that a tap on the picture does the same as one beside
  // it. 'row' makes the statistics carry the tag and type '1'.
  const open = () => void list.open.run(entry, position, 'row');
  return (
    <Tap onPress={open} style={s.row}>
      <UserAvatar user={user} size={56} tagHeight={16} showOnliveText={false} jumpToSpecialFunc={open} />
      <View style={s.about}>
        <View style={s.line}>
          <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
            {user.nick}
          </Txt>
          {isNew && !!tag && <TagChip tag={tag} />}
        </View>
        <Txt size={14} color={colors.faint} lines={1}>
          {isNew ? `${getAge(user.age)} | ${getProvince(user.location)}` : tag}
        </Txt>
      </View>
      <RoomState words={user.liveinfo && '去围观'} />
    </Tap>
  );
}

/** Colours of the relations that the server names. */
const TAGS: Record<string, string | undefined> = {
  好友: colors.good,
  粉丝团: colors.violet,
  守护: colors.amber,
  情侣: colors.accent,
};

/**
 * A tag that `TAGS` does not know still gets a chip, with a grey border and grey text on white, so
 * a new relation from the server needs no change here.
 */
function TagChip({ tag }: { tag: string }) {
  const ground = TAGS[tag];
  return (
    <View style={[s.chip, ground ? { backgroundColor: ground, borderColor: ground } : s.plain]}>
      <Txt size={10} color={ground ? colors.white : colors.faint}>
        {tag}
      </Txt>
    </View>
  );
}

/**
 * A pair is an array, even one with a single entry, whereas a row's entry is an object; this check
 * is all that separates them.
 */
const isPair = (item: RecommendLiveRoom | Pair): item is Pair => Array.isArray(item);

/**
 * The section's title is drawn by the first pair, so it is no list item of its own and shifts no
 * index. Positions follow the same rule as in `shown`: pair 1 holds cards 2 and 3. An odd number
 * of people leaves a last pair of one, which stands on the left.
 */
function Cards({ list, pair, row }: { list: GuessPeople; pair: Pair; row: number }) {
  return (
    <>
      {row === 0 && (
        <Txt size={18} weight={600} color={colors.ink} style={s.title}>
          更多推荐
        </Txt>
      )}
      <View style={s.cards}>
        {pair.map((entry, i) => (
          <Card key={entry.user.id} list={list} entry={entry} position={2 * row + i} />
        ))}
      </View>
    </>
  );
}

/**
 * The badge appears under the same condition, `state === 1`, under which `open` enters the room;
 * without it a tap leads to the user's page.
 */
function Card({ list, entry, position }: EntryProps) {
  const { user } = entry;
  return (
    <Tap sinks guard role="button" onPress={() => void list.open.run(entry, position, 'card')} style={s.card}>
      <Img src={user.portrait} width={171} height={171} placeholder="images/avatar_default.png" />
      <Gradient colors={gradients.shade} direction="down" style={s.band}>
        <Txt size={16} weight={600} color={colors.white} lines={1}>
          {getAge(user.age)} · {getProvince(user.location)}
        </Txt>
        <View style={s.line}>
          <Txt size={12} color={colors.white} lines={1} style={s.name}>
            {user.nick}
          </Txt>
          {user.liveinfo?.state === 1 && (
            <Gradient colors={gradients.accent} style={s.living}>
              <Svga src="images/live_white.svga" style={s.wave} />
              <Txt size={10} color={colors.white}>
                相亲中
              </Txt>
            </Gradient>
          )}
        </View>
      </Gradient>
    </Tap>
  );
}

/**
 * The sizes of the cards belong together: 12 + 171 + 9 + 171 + 12 makes 375 across. Whoever
 * changes the width, the gap or the padding has to adjust the others, and the picture in `Card`
 * repeats the 171.
 */
const s = sheet({
  page: { flex: 1 },
  row: { height: 88, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 16 },
  about: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  nick: { flexShrink: 1 },
  chip: { height: 16, paddingHorizontal: 6, borderRadius: 8, borderWidth: 0.5, justifyContent: 'center' },
  plain: { backgroundColor: colors.white, borderColor: colors.faint },
  end: { paddingBottom: 24 },
  title: { marginHorizontal: 16, marginTop: 14, marginBottom: 12 },
  cards: { flexDirection: 'row', gap: 9, paddingHorizontal: 12, paddingBottom: 9 },
  card: { width: 171, height: 171, borderRadius: 16, overflow: 'hidden' },
  band: { position: 'absolute', left: 0, right: 0, bottom: 0, paddingTop: 26, padding: 10, gap: 3 },
  name: { flex: 1 },
  living: { height: 18, paddingLeft: 3, paddingRight: 7, borderRadius: 9, flexDirection: 'row', alignItems: 'center' },
  wave: { width: 16, height: 16 },
});
