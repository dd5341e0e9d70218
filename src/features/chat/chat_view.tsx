import { ActivityIndicator, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { PagedList } from '#/base/views/paged_list';
import { type ChatAbout, ChatController } from './chat_controller';
import { ChatHead } from './chat_head';
import { ChatFeaturesAt, type ChatViewProps } from './feature_views';
import { MessageRow } from './message_row';
import { TextComposer } from './text_composer';

/** An open chat of any kind. `isOverPage`: it lies in a sheet. */
export function ChatView({ isOverPage = false, ...about }: ChatAbout & { isOverPage?: boolean }) {
  const chat = useModel(() => new ChatController(about));
  return (
    <View style={s.page}>
      <ChatHead chat={chat} isOverPage={isOverPage} />
      <ChatFeaturesAt place="belowHead" chat={chat} />
      <View style={s.messages} onTouchStart={chat.composer.hiddenOther}>
        <Messages chat={chat} />
        <ChatFeaturesAt place="overMessages" chat={chat} />
      </View>
      {!chat.isOfficial && <TextComposer chat={chat} />}
      <ChatFeaturesAt place="overPage" chat={chat} />
    </View>
  );
}

function Messages({ chat }: ChatViewProps) {
  const { messages } = chat;
  useRedraw(messages);
  return (
    <PagedList
      ref={messages.view}
      newestAtBottom
      data={messages.rows}
      row={(row) => <MessageRow row={row} chat={chat} />}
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
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  messages: { flex: 1, overflow: 'hidden' },
  older: { height: 44, alignItems: 'center', justifyContent: 'center' },
  first: { height: 14 },
});
