import { useRef } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { registry, useEvent, useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { RefreshCustomFooter } from '#/base/views/list_ends';
import { NoData } from '#/base/views/no_data';
import { type ListHandle, PagedList } from '#/base/views/paged_list';
import { Txt } from '#/base/views/txt';
import { AllLoaded } from '#/components/all_loaded';
import { ConversationRow } from './conversation_row';
import { MessageBanner } from './message_banner';
import { MessageController } from './message_controller';

/** The list of conversations, on the tab 消息 and in the sheet over a room. */
export function SocialMessageListWidget() {
  const kept = useRef<MessageController>(undefined);
  kept.current ??= registry.find(MessageController) ?? registry.put(new MessageController());
  const list = kept.current;
  useRedraw(list);
  const view = useRef<ListHandle>(null);
  useEvent('social-back-to-top', () => view.current?.toTop());

  if (list.isProcessingLegacyShownConversation) return <Waiting words="聊天数据升级中，请耐心等待" />;
  const { conversationItemList: rows, isKnown, noMore } = list;
  const isQuiet = isKnown && noMore && !rows.some(({ item: { kind } }) => kind === 'private' || kind === 'corner');
  return (
    <PagedList
      ref={view}
      header={<MessageBanner />}
      data={rows}
      latestFirst
      row={(row) => <ConversationRow row={row} />}
      onMore={() => void list.handleOnLoad()}
      footer={
        <View style={s.end}>
          {isQuiet ? (
            <NoData text="还没有人和你聊天" hint="去相亲房间认识新朋友吧" top={70} />
          ) : (
            <RefreshCustomFooter
              loading={!noMore && rows.length > 0}
              noMore={noMore && rows.length > FILL}
              noMoreBuilder={() => <AllLoaded />}
            />
          )}
        </View>
      }
      empty={!isKnown && <Waiting />}
    />
  );
}

/** A list of at most this many rows has no end mark. */
const FILL = 8;

const Waiting = ({ words }: { words?: string }) => (
  <View style={s.waiting}>
    <ActivityIndicator color={colors.accentSoft} size={w(26)} />
    {words && (
      <Txt size={14} color={colors.faint}>
        {words}
      </Txt>
    )}
  </View>
);

const s = {
  ...sheet({ waiting: { paddingTop: 150, alignItems: 'center', gap: 12 } }),
  /** The tabs of the home page lie over it. */
  end: { paddingBottom: screen.bottom + w(78) } as const,
};
