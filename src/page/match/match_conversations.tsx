/*
 * Opens a tall sheet with the user's match conversations and the number of unread ones. The list
 * controller is looked up in the registry, and its `AnonymousMatches` source supplies the rows,
 * while the controller itself supplies the loading flags and fetches more. Without a controller
 * the sheet still opens, with no rows.
 */
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { registry, useRedraw } from '#/base/controller';
import { type Route, showSheet } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { RefreshCustomFooter } from '#/base/views/list_ends';
import { NoData } from '#/base/views/no_data';
import { PagedList } from '#/base/views/paged_list';
import { Panel } from '#/base/views/panel';
import { Txt } from '#/base/views/txt';
import { AllLoaded } from '#/components/all_loaded';
import { useBadges } from '#/components/badge/use_badges';
import { SheetHead } from '#/components/sheet_head';
import { AnonymousMatches } from '#/features/conversations/anonymous_matches';
import { ConversationRow } from '#/features/conversations/conversation_row';
import type { ConversationLook } from '#/features/conversations/looks';
import { MessageController } from '#/features/conversations/message_controller';
import type { ConversationModel } from '#/features/conversations/models';
import { matchLook } from '#/features/match/match_look';

export function showMatchConversations() {
  maidianApi.upload('anonymous_private_chat_new_message_click', 'click');
  void showSheet((route) => <MatchImListWidget route={route} />, { full: true });
}

/** The user's conversations with matches. */
function MatchImListWidget({ route }: { route: Route }) {
  const list = registry.find(MessageController);
  const source = list?.source(AnonymousMatches);
  const unread = useBadges(MATCH);
  // Both are watched: the flags for the footer and the empty note come from `list`, the rows from
  // `source`.
  useRedraw(list);
  useRedraw(source);
  // An empty list hides the footer and the note about 30 days. The text for no messages waits for
  // `isKnown`, so it doesn't flash up before the first load.
  const rows = source?.rows ?? [];
  return (
    <Panel style={s.panel}>
      <SheetHead title={unread > 0 ? `我的消息 (${unread})` : '我的消息'} onClose={() => route.close()} />
      <PagedList
        data={rows}
        latestFirst
        row={(row) => <ConversationRow row={row} look={look} />}
        onMore={() => void list?.handleOnLoad()}
        footer={
          rows.length > 0 && (
            <RefreshCustomFooter
              loading={!!list?.isLoading}
              noMore={!!list?.noMore && rows.length > FILL}
              noMoreBuilder={() => <AllLoaded />}
            />
          )
        }
        empty={list?.isKnown && <NoData text="空空如也，暂无更多消息哦～" top={70} />}
      />
      {rows.length > 0 && (
        <View style={s.note}>
          <Txt size={12} color={colors.faint}>
            匹配后30天内未解锁将自动解除匹配
          </Txt>
        </View>
      )}
    </Panel>
  );
}

/** All rows here are private conversations, as `matchLook` needs them. */
const look = matchLook as ConversationLook<ConversationModel>;
/**
 * Made once outside the component, so `useBadges` gets the same array at each redraw.
 */
const MATCH = ['match'] as const;
/** Rows that fit into the sheet. */
const FILL = 6;

/**
 * The panel's height is worked out once, when the module loads: a screen 800 high gives 544.
 */
const s = {
  ...sheet({
    note: { height: 36, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.ground },
  }),
  panel: { height: screen.height * 0.68 },
};
