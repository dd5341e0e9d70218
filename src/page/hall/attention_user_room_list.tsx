import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { RowsView } from '#/components/rows_view';
import { trackHallKnownClickOfAll } from '#/control/track/track_hall';
import type { PersonInRoom } from '#/model/dating_hall';
import { shortNick } from '#/utils/common_util';
import { enterRoomOf, KnownPeople, relationTag } from './known_people';
import { RelationTag } from './known_people_strip';

/** All people in chat rooms whom the user knows, or may want to know. */
export default function AttentionUserRoomListWidget() {
  const list = useModel(() => new KnownPeople(20));
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="关注的人和房间" />
      <RowsView
        list={list}
        columns={3}
        header={<View style={s.top} />}
        row={(person) => <Person person={person} />}
        nobody="现在没有人在聊天室"
        hint="晚一点再来看看"
        style={s.list}
      />
    </View>
  );
}

function Person({ person }: { person: PersonInRoom }) {
  const enter = () => {
    if (enterRoomOf(person)) trackHallKnownClickOfAll(person);
  };
  return (
    <Tap sinks guard role="button" onPress={enter} style={s.person}>
      <Img src={person.portrait} width={62} height={62} radius={31} placeholder="images/avatar_default.png" />
      <RelationTag tag={relationTag(person)} />
      <Txt size={14} color={colors.ink} lines={1} style={s.nick}>
        {shortNick(person.nick)}
      </Txt>
      <Img
        src={`images/chat_open_room_${person.gameType === 'chat' ? 'chat' : 'ktv'}_small.png`}
        width={34}
        height={16}
        style={s.game}
      />
    </Tap>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  list: { paddingHorizontal: 8 },
  top: { height: 12 },
  person: {
    marginHorizontal: 4,
    marginBottom: 8,
    paddingTop: 22,
    paddingBottom: 12,
    borderRadius: 16,
    alignItems: 'center',
    backgroundColor: colors.card,
  },
  nick: { marginTop: 6 },
  game: { position: 'absolute', left: 7, top: 7, backgroundColor: 'transparent' },
});
