import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { PagedList } from '#/base/views/paged_list';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import { ConnectionStatus, type ImConversation, type ImMessage, SentStatus } from '#/platform/im/types';
import { CHAT_ROOM, ChatState, type Contact, ImLabState, PEOPLE, ROOM } from './im_state';

/** Two windows (`?lab=im&as=苏念`, `?lab=im&as=陈默`) talk to each other. */
export default function ImLab() {
  const lab = useModel(() => new ImLabState());
  if (!lab.me) return <Choose onChoose={(name) => void lab.logIn(name)} />;
  const others = PEOPLE.filter(({ id }) => id !== lab.me?.id);
  const open = (contact: Contact) => void nav.pushView(<Chat lab={lab} contact={contact} />);
  return (
    <View style={s.page}>
      <View style={s.head}>
        <Face id={lab.me.id} size={44} />
        <View style={s.grow}>
          <Txt size={20} weight={600} color={colors.ink}>
            {lab.me.name}
          </Txt>
          <Connection status={lab.status} />
        </View>
        <Tap onPress={() => void lab.logOut()}>
          <Icon name="sign-out-bold" size={20} color={colors.faint} />
        </Tap>
      </View>
      <ScrollView contentContainerStyle={s.content}>
        <Strip contentContainerStyle={s.people}>
          {others.map((contact) => (
            <Tap key={contact.id} sinks style={s.person} onPress={() => open(contact)}>
              <Face id={contact.id} size={56} />
              <Txt size={12} color={colors.muted}>
                {contact.name}
              </Txt>
            </Tap>
          ))}
        </Strip>
        <Tap sinks style={s.room} onPress={() => open(ROOM)}>
          <Icon name="users-three-fill" size={26} color={colors.gold} />
          <Txt size={16} weight={600} color={colors.gold}>
            {ROOM.name}
          </Txt>
        </Tap>
        <View style={s.list}>
          {lab.conversations.map((conversation) => (
            <ConversationRow
              key={`${conversation.conversationType}_${conversation.targetId}`}
              conversation={conversation}
              onOpen={open}
            />
          ))}
          {!lab.conversations.length && (
            <Txt size={14} color={colors.faint} style={s.nobody}>
              还没有消息，点上面的头像打个招呼
            </Txt>
          )}
        </View>
      </ScrollView>
    </View>
  );
}

function Choose({ onChoose }: { onChoose: (name: string) => void }) {
  return (
    <View style={[s.page, s.choose]}>
      <Txt size={24} weight={600} color={colors.ink}>
        你是谁？
      </Txt>
      <View style={s.faces}>
        {PEOPLE.map(({ id, name }) => (
          <Tap key={id} sinks style={s.person} onPress={() => onChoose(name)}>
            <Face id={id} size={84} />
            <Txt size={14} color={colors.ink}>
              {name}
            </Txt>
          </Tap>
        ))}
      </View>
    </View>
  );
}

function Connection({ status }: { status: number }) {
  const isOn = status === ConnectionStatus.Connected;
  const words: Record<number, string> = { 0: '已连接', 1: '连接中…', 2: '已在别处登录', 3: '没有网络', 14: '连接超时' };
  return (
    <View style={s.status}>
      <View style={[s.dot, { backgroundColor: isOn ? '#2fbf71' : '#f2a33c' }]} />
      <Txt size={12} color={colors.faint} testID="status">
        {words[status] ?? '未登录'}
      </Txt>
    </View>
  );
}

function ConversationRow({
  conversation,
  onOpen,
}: {
  conversation: ImConversation;
  onOpen: (contact: Contact) => void;
}) {
  const {
    conversationType: type,
    targetId: id,
    latestMessageContent: latest,
    unreadMessageCount: unread,
  } = conversation;
  const name = PEOPLE.find((person) => person.id === id)?.name ?? latest?.sendUserInfo?.name ?? id;
  return (
    <Tap style={s.row} testID={`conversation ${id}`} onPress={() => onOpen({ type, id, name })}>
      <Face id={id} size={48} />
      <View style={s.grow}>
        <Txt size={16} weight={500} color={colors.ink}>
          {name}
        </Txt>
        <Txt size={14} color={colors.faint} lines={1}>
          {latest?.conversationDigest() ?? conversation.objectName}
        </Txt>
      </View>
      <View style={s.side}>
        <Txt size={12} color={colors.faint}>
          {clock(conversation.sentTime)}
        </Txt>
        {unread > 0 && (
          <View style={s.badge}>
            <Txt size={12} weight={600} color={colors.gold} testID={`unread ${id}`}>
              {unread}
            </Txt>
          </View>
        )}
      </View>
    </Tap>
  );
}

function Chat({ lab, contact }: { lab: ImLabState; contact: Contact }) {
  const route = useRoute();
  const chat = useModel(() => new ChatState(lab, contact));
  return (
    <View style={s.page}>
      <View style={s.head}>
        <Tap onPress={() => route.close()} testID="back">
          <Icon name="caret-left-bold" size={22} />
        </Tap>
        <Txt size={18} weight={600} color={colors.ink} style={s.grow}>
          {contact.name}
        </Txt>
        {contact.type === CHAT_ROOM && (
          <Txt size={12} color={colors.faint}>
            {chat.isJoined ? '已进入' : '进入中…'}
          </Txt>
        )}
      </View>
      <PagedList
        newestAtBottom
        data={chat.messages}
        row={(message) => <Bubble message={message} onAgain={() => void chat.sendAgain(message)} />}
        onMore={() => void chat.more()}
      />
      <View style={s.bar}>
        <Input
          testID="draft"
          value={chat.draft}
          placeholder="说点什么…"
          placeholderTextColor={colors.faint}
          onChangeText={(draft) => {
            chat.draft = draft;
            chat.update();
          }}
          onSubmitEditing={() => void chat.send()}
          submitBehavior="submit"
          style={s.input}
        />
        <Tap sinks style={s.send} testID="send" onPress={() => void chat.send()}>
          <Icon name="paper-plane-right-fill" size={20} color={colors.gold} />
        </Tap>
      </View>
    </View>
  );
}

function Bubble({ message, onAgain }: { message: ImMessage; onAgain: () => void }) {
  const isMine = message.messageDirection === 1;
  const { sentStatus } = message;
  return (
    <View style={[s.line, isMine && s.mine]}>
      <Face id={message.senderUserId} size={38} />
      <View style={[s.bubble, isMine && s.myBubble]}>
        <Txt size={16} color={isMine ? colors.gold : colors.ink} testID="message">
          {message.content?.conversationDigest() ?? message.objectName}
        </Txt>
      </View>
      {isMine && sentStatus === SentStatus.Failed && (
        <Tap onPress={onAgain} testID="again">
          <Icon name="warning-circle-fill" size={22} color="#e5484d" />
        </Tap>
      )}
      {isMine && sentStatus !== SentStatus.Failed && (
        <Txt size={12} color={colors.faint} style={s.mark}>
          {sentStatus === SentStatus.Sending ? '发送中' : sentStatus === SentStatus.Read ? '已读' : '送达'}
        </Txt>
      )}
    </View>
  );
}

function Face({ id, size }: { id: string; size: number }) {
  return <Img src={`${settings.server}/sandbox/portrait/${id}.png`} width={size} height={size} radius={size / 2} />;
}

const clock = (time: number) => new Date(time).toTimeString().slice(0, 5);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  choose: { justifyContent: 'center', alignItems: 'center', gap: 32 },
  faces: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 22, width: 330 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingTop: 14,
    paddingBottom: 12,
  },
  grow: { flex: 1, gap: 2 },
  status: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 7, height: 7, borderRadius: 4 },
  content: { gap: 16, paddingBottom: 30 },
  people: { gap: 16, paddingHorizontal: 16, paddingTop: 6 },
  person: { alignItems: 'center', gap: 6 },
  room: {
    height: 64,
    marginHorizontal: 16,
    paddingHorizontal: 18,
    borderRadius: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    backgroundColor: colors.accent,
    boxShadow: shadows.float,
  },
  list: { marginHorizontal: 16, borderRadius: 20, backgroundColor: colors.card, boxShadow: shadows.card },
  nobody: { padding: 28, textAlign: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 14, paddingVertical: 11 },
  side: { alignItems: 'flex-end', gap: 5, minHeight: 36 },
  badge: {
    minWidth: 18,
    height: 18,
    paddingHorizontal: 5,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  line: { flexDirection: 'row', gap: 10, paddingHorizontal: 14, paddingVertical: 7 },
  mine: { flexDirection: 'row-reverse' },
  bubble: {
    maxWidth: 226,
    paddingHorizontal: 14,
    paddingVertical: 9,
    borderRadius: 20,
    borderTopLeftRadius: 5,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  myBubble: { borderTopLeftRadius: 18, borderTopRightRadius: 5, backgroundColor: colors.accent },
  mark: { alignSelf: 'flex-end' },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 10,
    paddingHorizontal: 14,
    backgroundColor: colors.card,
  },
  input: {
    flex: 1,
    height: 40,
    paddingHorizontal: 16,
    borderRadius: 20,
    fontSize: 16,
    color: colors.ink,
    backgroundColor: colors.ground,
  },
  send: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
});
