/*
 * Asks whether the user wants to give the gift that a seat depends on, and opens the gift wall
 * after a yes. The button closes the dialog's route with true, and this value is the answer for
 * which openGiftWarpDialog waits.
 */
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { CloseCorner } from '#/components/close_corner';
import { Card, Words } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import type { RoomController } from '#/features/room/room_controller';
import { showQuestion } from '#/utils/dialog_util';

interface GiftPromptProps {
  /** Why the seat isn't the user's. */
  message: string;
  button: string;
}

/** Says which gift a seat costs. Its button opens the gifts, addressed to the owner of the room. */
export async function openGiftWarpDialog(room: RoomController, prompt: GiftPromptProps) {
  const wants = await showQuestion<boolean>(<GiftPrompt {...prompt} />);
  // An answer that isn't true, such as none at all, leaves the wall shut. The receiver is read
  // only now, after the wait, and is undefined if the room has no auction.
  if (wants) room.gifts.openGiftWall(room.auction?.guestController.creator);
}

function GiftPrompt({ message, button }: GiftPromptProps) {
  const route = useRoute();
  // The only place here that closes with true; another button that did so would count as a yes
  // too.
  const give = <JhButton guard text={button} onPressed={() => route.close(true)} style={s.button} />;
  return (
    <Card buttons={give}>
      <Txt size={18} weight={600} color={colors.ink} style={s.title}>
        提示
      </Txt>
      <Words size={16} color={colors.muted} lines={3} style={s.message}>
        {message}
      </Words>
      <CloseCorner />
    </Card>
  );
}

const s = sheet({
  title: { marginTop: 24, textAlign: 'center' },
  message: { marginTop: 12, marginBottom: 20, marginHorizontal: 26 },
  button: { marginBottom: 22, marginHorizontal: 36 },
});
