/*
 * Shows the invitation to the red envelope rain as a dialog with two choices and tracks what the
 * user does with it. `showRedEnvelopesActivity` opens the dialog and records the view. Refusing
 * only closes and tracks, while joining closes, follows a link and sends the sign-up request. Each
 * tracked event carries the user's place, worked out anew by `location()` at that moment.
 */
import { View } from 'react-native';
import { activityAction } from '#/api/activity_action';
import { toastFailure } from '#/api/request';
import { useRoute } from '#/base/navigation';
import { record, text } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { PoppingIn } from '#/components/popping_in';
import { trackRain, trackRainDetail, trackRainPass, trackRainRefuse } from '#/control/track/track_rewards';
import { followLink } from '#/features/links/follow';
import { isUserOnLive } from '#/features/room/pre_check';
import { RoomAgent } from '#/features/room/room_agent';
import { isMe } from '#/model/dadavav';
import { showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';

/**
 * Holds the texts and links of one invitation. Each field falls back to an empty string.
 */
export class RainOffer extends record({
  activityTitle: text(''),
  activityNewSubtitle: text(''),
  activityImageUrl: text(''),
  activityDetailUri: text(''),
  /** In place of `activityDetailUri` for users who are in a room. */
  activityDetailLiveRoomUri: text(''),
}) {}

/** Lets a matchmaker sign up for the rain of red envelopes. */
export function showRedEnvelopesActivity(offer: RainOffer) {
  // Not awaited: the promise belongs to the dialog, and the view has to be tracked when it opens.
  void showQuestion(<RedEnvelopesActivity offer={offer} />, { safeArea: false });
  trackRain(location());
}

/**
 * The order of the checks matters: a user who created the latest joined room is 'live' even when
 * also on the mic. In somebody else's room a user on the mic is 'up'. Without a room, or merely
 * listening in one, the result is 'idle'.
 */
function location(): 'idle' | 'live' | 'up' {
  const room = RoomAgent.getLatestJoinRoom();
  if (isMe(room?.roomInfo.creatorId)) return 'live';
  return room && isUserOnLive() ? 'up' : 'idle';
}

async function takePart({ activityDetailUri, activityDetailLiveRoomUri }: RainOffer) {
  // The link is followed before the request is sent, so the page opens without waiting for the
  // answer and even if signing up fails.
  followLink(RoomAgent.getLatestJoinRoom() ? activityDetailLiveRoomUri : activityDetailUri);
  const answer = await activityAction.doGetRedPacketTakePart();
  if (answer.errorCode === 0) showToastWidget('已成功报名红包雨活动');
  else toastFailure(answer);
  // Both events are sent after a failed sign-up too. They tell of the choice to join, not of its
  // success, and use the place after the answer has come.
  trackRainPass(location());
  trackRainDetail(location());
}

function RedEnvelopesActivity({ offer }: { offer: RainOffer }) {
  const route = useRoute();
  const refuse = () => {
    route.close();
    trackRainRefuse(location());
  };
  // The dialog closes first, and `takePart` runs on without it. It therefore takes the offer as an
  // argument and touches nothing of this component.
  const join = () => {
    route.close();
    void takePart(offer);
  };
  return (
    <PoppingIn>
      <View role="dialog" aria-label={offer.activityTitle} style={s.card}>
        <Img src={offer.activityImageUrl} width={375} height={438} fit="fill" style={s.ground} />
        <Txt size={16} color={colors.gold} lines={1}>
          {offer.activityTitle}
        </Txt>
        <Txt size={24} weight={600} color={colors.gold} lines={2} style={s.subtitle}>
          {offer.activityNewSubtitle}
        </Txt>
        <View style={s.buttons}>
          <Tap sinks guard role="button" onPress={refuse} style={s.refuse}>
            <Img src="images/red_packet_not_join.png" width={147} height={70} style={s.ground} />
            <Txt size={16} color={colors.gold}>
              不参与
            </Txt>
          </Tap>
          <Tap sinks guard role="button" onPress={join} style={s.join}>
            <Img src="images/activity_reward_open_room.png" width={140} height={70} style={s.ground} />
            <Txt size={16} weight={600} color={colors.bronze}>
              点击参与
            </Txt>
          </Tap>
        </View>
      </View>
    </PoppingIn>
  );
}

/**
 * The background picture is absolute and fills the card, so the top padding of 182 alone places
 * the texts. The subtitle reserves two lines of 33, that is 66, which keeps the buttons in place
 * when it has only one. The buttons take 147 + 140 = 287 of 308, leaving 21 between them.
 */
const s = sheet({
  card: { width: 375, height: 438, paddingTop: 182, alignItems: 'center' },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  subtitle: { width: 270, minHeight: 66, marginTop: 10, lineHeight: 33, textAlign: 'center' },
  buttons: { width: 308, marginTop: 14, flexDirection: 'row', justifyContent: 'space-between' },
  refuse: { width: 147, height: 70, alignItems: 'center', justifyContent: 'center' },
  join: { width: 140, height: 70, alignItems: 'center', justifyContent: 'center' },
});
