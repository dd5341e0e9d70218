/*
 * Draws the bar above a chat's messages. Half and match chats with a user hand over to heads of
 * their own; the others get one row with the way back, the name, a line of state and whatever
 * views the chat's features put at the place "head". The bar redraws with the chat, which is how a
 * refreshed online status gets here.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { BackArrow } from '#/components/back_arrow';
import { NewUnreadNumberWidget } from '#/components/badge/unread_number';
import { isOnline, presenceOf } from '#/components/presence';
import { ClubPlace } from '#/features/clubs/club_place';
import { MatchImScreenHead } from '#/features/match/match_head';
import type { UserInfo } from '#/model/user';
import { ChatFeaturesAt, type ChatViewProps } from './feature_views';
import { HalfImScreenHeadWidget } from './half_chat_head';

/** The title bar of a chat: the other's name and online status. */
export function ChatHead({ chat, isOverPage }: ChatViewProps & { isOverPage: boolean }) {
  // Stands before the early returns because React needs the same hooks in each drawing. Without it
  // the state would stay old: the chat writes the newer fields into the same `UserInfo`, so no
  // prop changes.
  useRedraw(chat);
  const { kind, user, group, isFullPage } = chat.about;
  if (kind === 'half' && user) return <HalfImScreenHeadWidget user={user} />;
  if (kind === 'match' && user) return <MatchImScreenHead user={user} />;
  // A club has no single user whose state could be told, and the official account's is left out.
  const state = user && !chat.isOfficial ? stateOf(user, isOverPage) : undefined;
  return (
    <View style={[s.head, { paddingTop: isOverPage ? 0 : screen.top }]}>
      <View style={s.row}>
        {isFullPage ? <Back chat={chat} isOverPage={isOverPage} /> : <View style={s.gap} />}
        <View style={s.names}>
          <Txt size={18} weight={600} color={colors.ink} lines={1}>
            {group ? group.title : chat.isOfficial ? '系统消息' : user?.nick}
          </Txt>
          {group && <ClubPlace club={group} />}
          {state && (
            <View style={s.state}>
              {state.isHere && <View style={s.dot} />}
              <Txt size={12} color={colors.faint} lines={1}>
                {state.words}
              </Txt>
            </View>
          )}
        </View>
        <ChatFeaturesAt place="head" chat={chat} />
      </View>
    </View>
  );
}

/** The back arrow, with the number of unread messages elsewhere. */
function Back({ chat, isOverPage }: ChatViewProps & { isOverPage: boolean }) {
  const route = useRoute();
  // Closes the chat first, so the message centre opens in its place and not above it. That happens
  // just for a chat that lay over another page and was opened from 'ReceiveMessageTips'; elsewhere
  // the arrow merely closes.
  const leave = async () => {
    route.close();
    if (!isOverPage || chat.about.fromPage !== 'ReceiveMessageTips') return;
    const { showMessageCentre } = await import('#/features/conversations/message_centre');
    void showMessageCentre();
  };
  return (
    <BackArrow onPress={leave} style={s.back}>
      <NewUnreadNumberWidget type="social" />
    </BackArrow>
  );
}

/** Over another page the distance is shown also for users who are offline. */
function stateOf(user: UserInfo, isOverPage: boolean) {
  const word = presenceOf(user);
  // Leaves out what is missing, so no lone dot remains: '在线' and '3km' give '在线 · 3km', '3km'
  // alone stays '3km'.
  const words = [word, user.distance].filter(Boolean).join(' · ');
  // With no word but a distance of '3km', a chat over a page gets '3km' and a full page gets
  // undefined, which drops the whole line. With neither, both get undefined.
  return word || (isOverPage && words) ? { words, isHere: isOnline(user) } : undefined;
}

const s = sheet({
  head: { backgroundColor: colors.white, boxShadow: shadows.card, zIndex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', height: 52, paddingRight: 12 },
  back: { minWidth: 46, height: 46, paddingHorizontal: 8, flexDirection: 'row', alignItems: 'center' },
  gap: { width: 16 },
  names: { flex: 1, marginRight: 8 },
  state: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 1 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.good },
});
