import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { FirstTaps } from '#/base/views/first_taps';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { SlidingDown } from '#/components/from_above';
import { RoomAgent } from '#/features/room/room_agent';
import { maxLength } from '#/utils/common_util';
import { CALL_GROUP } from '#/utils/toast/toast_overlay';
import { dismissCallAllToast, showToastWidget } from '#/utils/toast/toast_util';
import type { IncomingCall } from './incoming_call';
import { priceOfMinute } from './price';
import { RoundButton } from './round_button';
import { useShownTime } from './shown_time';

const HEIGHT = 80;

/** Shows an incoming call over any page. */
export function showCallBanner(call: IncomingCall): { close(): void } {
  const options = { dismissOtherToast: true, duration: Number.POSITIVE_INFINITY, groupKey: CALL_GROUP };
  showToastWidget(<OneLiveRoomMsg call={call} />, options);
  return { close: dismissCallAllToast };
}

function OneLiveRoomMsg({ call }: { call: IncomingCall }) {
  useRedraw(call);
  useShownTime(call, 'banner');
  const { user, isAnswered, answering } = call;
  const price = RoomAgent.getLatestJoinRoom() && priceOfMinute();
  return (
    <SlidingDown height={HEIGHT}>
      <Gradient colors={gradients.dusk} direction="diagonal" style={s.panel}>
        <Img src={user.portrait} width={54} height={54} radius={27} placeholder="images/avatar_default.png" />
        <View style={s.words}>
          <Txt size={14} color={colors.pale} lines={1}>
            {maxLength(user.nick, 6)}
          </Txt>
          <Txt size={16} weight={500} color={colors.white} lines={1}>
            {isAnswered ? '正在接通视频聊天…' : '邀请您进行视频通话'}
          </Txt>
        </View>
        <RoundButton kind="hangUp" size={38} onPress={() => call.refuse()} />
        <View style={s.answer}>
          {!isAnswered && (
            <RoundButton kind="answer" size={38} act={answering} onPress={() => void call.answerInBanner()} />
          )}
          {!isAnswered && price && (
            <View style={s.price}>
              <Txt size={10} color={colors.pale} lines={1}>
                {price}
              </Txt>
            </View>
          )}
        </View>
        <FirstTaps />
      </Gradient>
    </SlidingDown>
  );
}

const s = sheet({
  panel: {
    height: HEIGHT,
    paddingLeft: 12,
    paddingRight: 18,
    borderRadius: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    boxShadow: shadows.float,
  },
  words: { flex: 1, gap: 3, marginLeft: -6 },
  /** Keeps its place after the answer, so that a second tap there doesn't hang up. */
  answer: { width: 38 },
  price: { position: 'absolute', top: 40, left: -12, right: -12, alignItems: 'center' },
});
