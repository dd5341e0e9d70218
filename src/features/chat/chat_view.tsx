import { type ReactElement, useRef } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { useCovered } from '#/base/navigation';
import { useObs } from '#/base/observable';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { drawnOnce } from '#/base/views/drawn_once';
import { Layer } from '#/base/views/layer';
import { NoData } from '#/base/views/no_data';
import { PagedList } from '#/base/views/paged_list';
import { type ChatAbout, ChatController } from './chat_controller';
import { ChatHead } from './chat_head';
import { ChatFeaturesAt, type ChatViewProps } from './feature_views';
import { MessageRow } from './message_row';
import type { ImMessageRow } from './messages';
import { isVisible } from './rows';
import { TextComposer } from './text_composer';

/** Milliseconds from a tap on the messages until the keyboard closes. */
const CLOSES_AFTER = 50;

/** An open chat of any kind. `isOverPage`: in a sheet over another page. */
export function ChatView({ isOverPage = false, ...about }: ChatAbout & { isOverPage?: boolean }) {
  const chat = useModel(() => new ChatController(about));
  useCovered(
    () => chat.cover(true),
    () => chat.cover(false),
  );
  const { composer } = chat;
  const turnsAtTouch = useRef(0);
  const noteTurns = () => {
    turnsAtTouch.current = composer.turns;
  };
  /** Once the tap has done its work, since closing the keyboard moves the rows. Not if the tap has opened a panel. */
  const closeKeyboard = () =>
    void composer.after(CLOSES_AFTER, () => turnsAtTouch.current === composer.turns && composer.hiddenOther());
  return (
    <View style={s.page}>
      <ChatHead chat={chat} isOverPage={isOverPage} />
      <ChatFeaturesAt place="belowHead" chat={chat} />
      <View style={s.messages} onTouchStart={noteTurns} onTouchEnd={closeKeyboard} onTouchCancel={closeKeyboard}>
        <Messages chat={chat} />
        <ChatFeaturesAt place="overMessages" chat={chat} />
      </View>
      {!chat.isOfficial && <TextComposer chat={chat} />}
      <ChatFeaturesAt place="overPage" chat={chat} />
    </View>
  );
}

function Messages({ chat }: ChatViewProps) {
  useRedraw(chat.messages);
  return <MessageList chat={chat} draw={drawnOnce((row) => <MessageRow row={row} chat={chat} />)} />;
}

/** Redrawn with each new row, while the other rows stay as they are: busy clubs get many. */
function MessageList({ chat, draw }: ChatViewProps & { draw: (row: ImMessageRow) => ReactElement }) {
  const { messages } = chat;
  useObs(messages.growth);
  return (
    <>
      <PagedList
        ref={messages.view}
        newestAtBottom
        data={messages.rows}
        row={draw}
        onMore={() => void messages.more()}
        onScroll={messages.scrolled}
        header={
          <>
            <View style={[s.older, messages.noMore && s.first]}>
              {messages.isLoading && <ActivityIndicator color={colors.accentSoft} />}
            </View>
            {messages.noMore && <ChatFeaturesAt place="beginning" chat={chat} />}
          </>
        }
      />
      <NoWords chat={chat} />
    </>
  );
}

/** For an empty chat. Private chats show the other's card instead. */
function NoWords({ chat }: ChatViewProps) {
  const { messages, isOfficial, about } = chat;
  if (messages.rows.some(isVisible) || !messages.noMore || messages.isLoading || !(isOfficial || about.group))
    return null;
  return (
    <Layer left={0} right={0} top={0} untouchable>
      {isOfficial ? (
        <NoData text="暂无消息" picture="images/system_news_empty.png" top={90} />
      ) : (
        <NoData text="还没有人说话" hint="来打个招呼吧" picture="images/club_talk_empty.png" top={90} />
      )}
    </Layer>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  messages: { flex: 1, overflow: 'hidden' },
  older: { height: 44, alignItems: 'center', justifyContent: 'center' },
  first: { height: 14 },
});
