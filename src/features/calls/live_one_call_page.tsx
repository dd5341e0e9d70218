/*
 * Draws the screen of a video call that is still being connected. A common frame with the other
 * person's portrait and name surrounds a part chosen by the class of the call: `Waiting` for the
 * user's own call, `Ringing` for a call to the user. The components hold no state of their own.
 * They read everything from the call, and each button hands its tap to a method of the call, which
 * decides what follows.
 */
import { StatusBar, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useBack } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { FirstTaps } from '#/base/views/first_taps';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { CompanyCall } from './call';
import { IncomingCall } from './incoming_call';
import { OutgoingCall } from './outgoing_call';
import { priceOfMinute } from './price';
import { RoundButton } from './round_button';
import { useShownTime } from './shown_time';

/** The page of a video call until the room opens, for the caller and the receiver. */
export default function OneLiveRoomCallBackgroundWidget({ call }: { call: CompanyCall }) {
  // The getters read below are plain values to React, so the page depends on the call's update()
  // to draw them again. OutgoingCall does that every second while it rings, which is how the hint
  // comes and goes.
  useRedraw(call);
  useBack(() => true);
  useShownTime(call, 'page');
  const { portrait, nick } = call.user;
  return (
    <View style={s.page}>
      <StatusBar barStyle="light-content" />
      <Img src={portrait} blur={50} style={s.whole} />
      <View style={[s.whole, s.veil]} />
      <View style={s.person}>
        <View style={s.ring}>
          <Img src={portrait} width={120} height={120} radius={60} placeholder="images/avatar_default.png" />
        </View>
        <Txt size={24} weight={600} color={colors.white} lines={1}>
          {nick}
        </Txt>
        <Txt size={16} color={colors.pale}>
          正在接通视频聊天…
        </Txt>
      </View>
      {call instanceof OutgoingCall && <Waiting call={call} />}
      {call instanceof IncomingCall && <Ringing call={call} />}
      {call instanceof IncomingCall && <FirstTaps />}
    </View>
  );
}

/**
 * The hint shows from second 30 up to, but not including, second 35 of an unanswered call. The
 * button doesn't end the call itself: askToHangUp puts a question first and may still decline
 * because it is too early.
 */
function Waiting({ call }: { call: OutgoingCall }) {
  return (
    <>
      {call.noAnswerHintVisible && (
        <View style={s.hint}>
          <Txt size={14} color={colors.white} lines={1}>
            对方可能暂时无法接听，建议稍后再次尝试
          </Txt>
        </View>
      )}
      <View style={[s.buttons, LOW]}>
        <View style={s.button}>
          <RoundButton kind="hangUp" size={68} onPress={() => call.askToHangUp()} />
          <Price />
        </View>
      </View>
    </>
  );
}

/**
 * Once the call is answered, the buttons for shrinking and answering go, so that the call can't be
 * taken twice or moved to the banner. Hanging up stays possible and still goes through refuse(),
 * which also counts as a refusal.
 */
function Ringing({ call }: { call: IncomingCall }) {
  return (
    <>
      {!call.isAnswered && (
        <Tap role="button" aria-label="缩小" onPress={() => call.shrink()} style={[s.shrink, HIGH]}>
          <Icon name="caret-down-bold" size={22} color={colors.white} />
        </Tap>
      )}
      <View style={[s.buttons, LOW]}>
        <View style={s.button}>
          <RoundButton kind="hangUp" size={68} onPress={() => call.refuse()} />
          <Price isBlank />
        </View>
        {!call.isAnswered && (
          <View style={s.button}>
            <RoundButton kind="answer" size={68} act={call.answering} onPress={() => void call.answering.run()} />
            <Price />
          </View>
        )}
      </View>
    </>
  );
}

/** Takes its line also without a price, so that the buttons stay level. */
const Price = ({ isBlank }: { isBlank?: boolean }) => (
  <Txt size={12} color={colors.pale}>
    {(!isBlank && priceOfMinute()) || ' '}
  </Txt>
);

/**
 * `whole` takes the blurred portrait and the veil out of the layout, and they lie behind the rest
 * only because they come first in the page. `buttons` centers its row, so a single button stands
 * in the middle, and two stand 96 apart.
 */
const s = sheet({
  page: { flex: 1, backgroundColor: colors.dusk, overflow: 'hidden' },
  whole: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  veil: { backgroundColor: colors.shade },
  person: { marginTop: 150, paddingHorizontal: 40, alignItems: 'center', gap: 12 },
  ring: { padding: 4, marginBottom: 10, borderRadius: 64, backgroundColor: colors.glass },
  hint: {
    position: 'absolute',
    left: 24,
    right: 24,
    bottom: 210,
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderRadius: 20,
    alignItems: 'center',
    backgroundColor: colors.shade,
  },
  buttons: { position: 'absolute', left: 0, right: 0, flexDirection: 'row', justifyContent: 'center', gap: 96 },
  button: { alignItems: 'center', gap: 12 },
  shrink: {
    position: 'absolute',
    left: 12,
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
});
/**
 * These complete `shrink` and `buttons`, which set no `top` or `bottom` of their own; without them
 * the views would have no fixed height on the page. They are read only while rendering, so they
 * may stand below the components.
 */
const HIGH = { top: screen.top + w(8) };
const LOW = { bottom: screen.bottom + w(56) };
