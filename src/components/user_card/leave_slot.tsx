import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { mayDecideAbout } from '#/components/chat_room/authority';
import type { ChatViewProps } from '#/components/chat_room/in_chat_room';
import type { UserCard } from './user_card';

/** Below the card of somebody who has a slot of a chat room: he gives it back, or a manager takes him off. */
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
  return (
    <Tap sinks role="button" onPress={tap} style={s.button}>
      <ActWords act={slots.freeing} to={user.id}>
        <Txt size={15} weight={600} color="#ffffff">
          下麦
        </Txt>
      </ActWords>
    </Tap>
  );
}

const s = sheet({
  button: {
    alignSelf: 'stretch',
    height: 42,
    marginHorizontal: 24,
    marginVertical: 8,
    borderRadius: 21,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
});
