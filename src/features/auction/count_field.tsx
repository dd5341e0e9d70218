/*
 * Shows a field for a number of gifts that the gears don't offer, and sends it as a bid. Room and
 * gift come from the choice that the bid sheet hands over, but the typed number isn't written back
 * to it. The text must first pass objectionToCount; then the same bidding act runs as for the
 * sheet's button, and only a bid that went through is tracked and closes the field.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { nav, type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Panel } from '#/base/views/panel';
import { JhButton } from '#/components/jh_button';
import { trackOwnCount, trackOwnCountBid } from '#/control/track/track_auction';
import { showToastWidget } from '#/utils/toast/toast_util';
import { bidding } from './bid';
import { type AuctionSendGiftController, MOST_GIFTS, objectionToCount } from './bid_choice';
import { useEndWithRound } from './use_end_with_round';

/** Lets the user bid any number of gifts. */
export const showCountField = (choice: AuctionSendGiftController) =>
  void showSheet((route) => <AuctionSendGiftFieldWidget choice={choice} route={route} />, { full: true, dim: 0.2 });

interface FieldProps {
  choice: AuctionSendGiftController;
  route: Route;
}

function AuctionSendGiftFieldWidget({ choice, route }: FieldProps) {
  const { room, gift } = choice;
  const [text, setText] = useState('');
  const keyboard = useKeyboardHeight();
  useEndWithRound(room);
  // The empty list ties this to the opening of the field; without it each typed character would be
  // tracked as well.
  useEffect(() => trackOwnCount(), []);
  const send = async () => {
    // The button and the keyboard's submit key both end here. The number pad is only a choice of
    // keyboard, so the text can still be empty or hold other characters and is checked before it
    // becomes a number.
    const objection = objectionToCount(text);
    if (objection) return showToastWidget(objection);
    const count = Number(text);
    const answer = await bidding.run(room, gift, count);
    // A missing answer is undefined and differs from 0 too, so the field stays open with its text
    // for another try.
    if (answer?.errorCode !== 0) return;
    trackOwnCountBid(count);
    nav.remove(route);
  };
  return (
    <Panel radius={0} foot={10} keyboard={keyboard} style={s.panel}>
      <View style={s.field}>
        <Input
          autoFocus
          aria-label="礼物数量"
          placeholder={`礼物数量最多为${MOST_GIFTS}`}
          keyboardType="number-pad"
          value={text}
          onChangeText={setText}
          onSubmitEditing={() => void send()}
        />
      </View>
      <JhButton text="发送" act={bidding} onPressed={send} width={70} size="medium" />
    </Panel>
  );
}

const s = sheet({
  panel: { paddingTop: 12, paddingHorizontal: 14, flexDirection: 'row', alignItems: 'center', gap: 10 },
  field: {
    flex: 1,
    height: 38,
    borderRadius: 19,
    paddingHorizontal: 16,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
});
