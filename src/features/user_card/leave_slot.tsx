import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { JhButton } from '#/components/jh_button';
import { mayDecideAbout } from '#/features/karaoke/authority';
import type { ChatViewProps } from '#/features/karaoke/in_karaoke';
import type { UserCard } from './user_card';

/** On the card of a user with a slot of a chat room: takes them off the mic. */
export function LeaveSlot({ chat, card }: ChatViewProps & { card: UserCard }) {
  const { slots } = chat;
  useRedraw(chat);
  useRedraw(slots);
  const { isOwn, userInfo: user } = card;
  if (!slots.checkUserHasSlot(user.id) || !(isOwn || chat.currentUserIsManager)) return null;
  const tap = async () => {
    if (!mayDecideAbout(chat, user)) return;
    await slots.handleChatRoomUserOffLiveDialog(user, 'user_card');
    card.route.close();
  };
  return <JhButton text="下麦" kind="quiet" act={slots.freeing} to={user.id} onPressed={tap} style={s.button} />;
}

const s = sheet({
  button: { alignSelf: 'stretch', marginHorizontal: 24, marginVertical: 8 },
});
