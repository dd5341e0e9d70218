/*
 * Shows a host the love fund's amount in a sheet with a button for inviting a woman.
 * `LoveFundReminder` renders nothing itself: it follows the room's feature and opens the sheet
 * from an effect once there is an amount. When the sheet closes, whether by the button or by time,
 * `dismiss` clears the amount, so that a later offer of the same sum opens it again.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { showSheet, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { trackLoveFund, trackLoveFundClick } from '#/control/track/track_rewards';
import { showHostInviteSheet } from '#/features/host_invite/host_invite_sheet';
import type { RoomViewProps } from '#/features/room/feature_views';
import { Gender } from '#/model/gender';
import { opened } from '#/utils/dialog_util';

const STAYS = 30_000;

/** Tells a host what a woman on the mic would bring. */
export function LoveFundReminder({ room }: RoomViewProps) {
  const { loveFund } = room;
  // The feature changes `yuan` on the same object, so without this redraw the effect would not
  // learn of it.
  useRedraw(loveFund);
  const { yuan } = loveFund;
  useEffect(() => {
    if (yuan === undefined) return;
    trackLoveFund(room.roomInfo);
    const { answer, close } = opened(() => showSheet(<LiveRoomTakeFundPop room={room} yuan={yuan} />, { dim: 0 }));
    void answer.then(room.loveFund.dismiss);
    // Closes the sheet when the room's view goes away. It also runs after `dismiss` has cleared
    // the amount, when the sheet is closed already.
    return close;
  }, [room, yuan]);
  return null;
}

function LiveRoomTakeFundPop({ room, yuan }: RoomViewProps & { yuan: number }) {
  const route = useRoute();
  useEffect(() => {
    // An interval rather than a timeout: if the sheet is covered after 30 seconds, closing is
    // tried again at 60.
    const timer = setInterval(() => route.close(), STAYS); // `close` does nothing while something covers it
    return () => clearInterval(timer);
  }, [route]);
  const invite = () => {
    // Has to come before the invitation opens, since a covered sheet does not close.
    route.close();
    trackLoveFundClick(room.roomInfo);
    void showHostInviteSheet(room, Gender.female);
  };
  return (
    <View style={[s.bar, { paddingBottom: w(16) + screen.bottom }]}>
      <Img src="images/live_room_takefund_pop_icon.png" width={39.65} height={39.65} style={s.clear} />
      <View style={s.words}>
        <Txt size={14} weight={600} lines={1} color={colors.ink}>
          {yuan}元恋爱基金待领取
        </Txt>
        <Txt size={12} lines={1} color={colors.faint}>
          邀请女嘉宾连麦 红娘可得奖励~
        </Txt>
      </View>
      <JhButton guard text="邀请女嘉宾上麦" size="medium" width={122} onPressed={invite} />
    </View>
  );
}

const s = sheet({
  bar: {
    width: 375,
    paddingTop: 16,
    paddingHorizontal: 12,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    backgroundColor: colors.card,
  },
  clear: { backgroundColor: 'transparent' },
  words: { flex: 1, gap: 4 },
});
