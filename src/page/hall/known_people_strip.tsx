/*
 * Draws a strip of portraits, each leading into the room that the person is in, and reports who
 * was seen and tapped. The strip's hook gives a number of people in sight, counted from the left;
 * each person compares its place with that number and reports itself once. One token per mounted
 * person goes into both the show report and the call that enters the room. Without rows nothing is
 * drawn, the heading included.
 */
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Strip, useSeenInStrip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { trackHallKnownClick, trackHallKnownMore, trackHallKnownShow } from '#/control/track/track_hall';
import type { PersonInRoom } from '#/model/dating_hall';
import { ActionTokenUtil } from '#/utils/action_token_util';
import { shortNick } from '#/utils/common_util';
import { enterRoomOf, gameOrRelationTag, type KnownPeople, keyOf, type PersonTag } from './known_people';

/**
 * Both the hook that counts the people in sight and the `person` style take this width. Changing
 * one without the other would make the count wrong.
 */
const PERSON = 72;

/** Above the chat rooms: people in them whom the user knows. */
export function KnownPeopleStrip({ people }: { people: KnownPeople }) {
  useRedraw(people);
  const { seen, watch } = useSeenInStrip(PERSON);
  const openAll = () => {
    trackHallKnownMore();
    void nav.push('/attention_user_room_list');
  };
  // Has to stay below the hooks: React needs the same hooks in the same order at each draw, with
  // rows or without.
  if (!people.rows.length) return null;
  return (
    <View style={s.strip}>
      <View style={s.head}>
        <Txt size={16} weight={600} color={colors.ink}>
          关注人和房间
        </Txt>
        <Tap guard role="button" onPress={openAll} style={s.more}>
          <Txt size={14} color={colors.faint}>
            更多
          </Txt>
          <Img src="images/chat_list_more.png" width={12} height={12} style={s.clear} />
        </Tap>
      </View>
      <Strip {...watch} contentContainerStyle={s.people}>
        {people.rows.map((person, i) => (
          <Person key={keyOf(person)} person={person} isInSight={i < seen} />
        ))}
      </Strip>
    </View>
  );
}

/**
 * Looked up by the person's game type: 'ktv' gives 正在唱歌. A type without an entry gives undefined,
 * and the line below the nick is then drawn without text.
 */
const DOES: Record<string, string | undefined> = { chat: '正在闲聊', ktv: '正在唱歌' };

function Person({ person, isInSight }: { person: PersonInRoom; isInSight: boolean }) {
  // The initialiser runs when the person is mounted, not at each draw. Made in the body, the token
  // would differ between the show report and a later entry.
  const [token] = useState(() => ActionTokenUtil.getRoomActionToken('chatroom_relation'));
  // `useShown` stands first so that it runs at each draw. Behind `isInSight`, the `&&` would skip
  // the hook for people out of sight and break the order of hooks.
  const isShown = useShown() && isInSight;
  const isTracked = useRef(false);
  // Having no dependency list, this runs after each draw, and the ref lets one report through for
  // as long as the person stays mounted. Scrolling away and back doesn't report again.
  useEffect(() => {
    if (!isShown || isTracked.current) return;
    isTracked.current = true;
    trackHallKnownShow(person, token);
  });
  // The click is reported only if `enterRoomOf` returns a truthy value, so a tap that it turns
  // down isn't counted.
  const enter = () => {
    if (enterRoomOf(person, token)) trackHallKnownClick(person);
  };
  return (
    <Tap sinks guard role="button" onPress={enter} style={s.person}>
      <Img src={person.portrait} width={52} height={52} radius={26} placeholder="images/avatar_default.png" />
      <RelationTag tag={gameOrRelationTag(person)} />
      <Txt size={12} color={colors.ink} lines={1} style={s.nick}>
        {shortNick(person.nick)}
      </Txt>
      <Txt size={10} color={colors.faint} lines={1}>
        {DOES[person.gameType]}
      </Txt>
    </Tap>
  );
}

/** On the lower edge of a portrait. */
export const RelationTag = ({ tag }: { tag?: PersonTag }) =>
  tag && (
    <View style={[s.tag, { backgroundColor: tag.color }]}>
      <Txt size={10} weight={500} color={colors.ink}>
        {tag.text}
      </Txt>
    </View>
  );

/**
 * The tag is 16 high and pulled up by 10, so it covers the lowest 10 of the portrait and hangs 6
 * below it.
 */
const s = sheet({
  strip: { paddingBottom: 14 },
  head: { height: 40, paddingLeft: 14, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  more: { height: 40, paddingHorizontal: 14, gap: 2, flexDirection: 'row', alignItems: 'center' },
  clear: { backgroundColor: 'transparent' },
  people: { paddingHorizontal: 8 },
  person: { width: PERSON, alignItems: 'center' },
  nick: { marginTop: 3 },
  tag: {
    height: 16,
    marginTop: -10,
    paddingHorizontal: 7,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: colors.white,
    justifyContent: 'center',
  },
});
