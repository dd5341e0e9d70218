import { useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { RefreshCustomFooter } from '#/base/views/list_ends';
import { NoData } from '#/base/views/no_data';
import { PagedList } from '#/base/views/paged_list';
import { Txt } from '#/base/views/txt';
import { Button, Case } from './kit';
import { people, person, type Sample } from './people';

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));

export default function Lists() {
  return (
    <View style={s.whole}>
      <Case name="下拉刷新，到底为止">
        <Friends />
      </Case>
      <Case name="三列">
        <PagedList
          data={people}
          columns={3}
          row={(item) => <Img src={item.portrait} height={92} radius={12} style={s.tile} />}
          noMore
          style={s.window}
        />
      </Case>
      <Case name="新消息在下面">
        <Chat />
      </Case>
      <Case name="空列表">
        <PagedList data={[]} row={() => <View />} empty={<NoData top={12} hint="下拉试试" />} style={s.window} />
      </Case>
    </View>
  );
}

function Friends() {
  const [friends, setFriends] = useState(people.slice(0, 5));
  const [loading, setLoading] = useState(false);
  const more = async () => {
    if (loading || friends.length === people.length) return;
    setLoading(true);
    await wait(800);
    setFriends(people);
    setLoading(false);
  };
  return (
    <PagedList
      data={friends}
      row={(friend) => (
        <View style={s.friend}>
          <Img src={friend.portrait} width={44} height={44} radius={22} />
          <View style={s.words}>
            <Txt size={16} weight={600} color={colors.ink}>
              {friend.name}
            </Txt>
            <Txt size={12} color={colors.faint} lines={1}>
              {friend.words}
            </Txt>
          </View>
        </View>
      )}
      onRefresh={async () => {
        await wait(600);
        setFriends(people.slice(0, 5));
      }}
      onMore={more}
      footer={<RefreshCustomFooter loading={loading} noMore={friends.length === people.length} />}
      style={s.window}
    />
  );
}

function Chat() {
  const [messages, setMessages] = useState<{ from: Sample; text: string }[]>([{ from: person(0), text: '在吗？' }]);
  const say = () => {
    const from = person(messages.length % 2);
    setMessages([{ from, text: from.words }, ...messages]);
  };
  return (
    <>
      <PagedList
        data={messages}
        newestAtBottom
        row={({ from, text }) => (
          <View style={s.message}>
            <Img src={from.portrait} width={32} height={32} radius={16} />
            <View style={s.bubble}>
              <Txt size={14} color={colors.ink}>
                {text}
              </Txt>
            </View>
          </View>
        )}
        style={s.window}
      />
      <View style={s.row}>
        <Button name="来一条消息" run={say} plain />
      </View>
    </>
  );
}

const s = sheet({
  whole: { gap: 16 },
  window: { height: 220, borderRadius: 12, overflow: 'hidden', backgroundColor: colors.ground },
  tile: { margin: 4 },
  friend: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12 },
  words: { flex: 1, gap: 3 },
  message: { flexDirection: 'row', gap: 8, paddingHorizontal: 12, paddingVertical: 6 },
  bubble: { flexShrink: 1, padding: 10, borderRadius: 16, borderTopLeftRadius: 4, backgroundColor: colors.card },
  row: { flexDirection: 'row' },
});
