/*
 * Draws the sheet in which a guest rates the matchmaker. All input lives in an
 * `EvaluationController`: taps and typing call its methods, and its updates redraw the sheet. At
 * first only the two verdicts show; choosing one reveals the matching labels, the field for a
 * reason and the submit button. The sheet goes away through its close mark, or through the
 * controller once the rating is accepted or the labels can't be loaded.
 */
import { View } from 'react-native';
import { countCharacters } from '#/base/characters';
import { useModel } from '#/base/controller';
import { showSheet, useBack, useRoute } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { FormScroll } from '#/base/views/form_scroll';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { JhButton } from '#/components/jh_button';
import { trackEvaluationClose } from '#/control/track/track_personal';
import type { RoomInfo } from '#/model/room';
import { EvaluationController, Verdict } from './evaluation_controller';

/** Asks a guest for an anonymous rating of the matchmaker. `seconds`: how long the guest was on the mic. */
export const showEvaluation = (room: RoomInfo, seconds: number) =>
  void showSheet(<EvaluationPopup room={room} seconds={seconds} />, { full: true, dismissible: false });

/**
 * In the order shown, from left to right. The last item is the middle part of the picture's file
 * name, so it must match the images.
 */
const CHOICES: [verdict: Verdict, name: string, picture: string][] = [
  [Verdict.bad, '不满意', 'bad'],
  [Verdict.good, '满意', 'good'],
];
/** Characters of the reason. */
const MOST = 20;

function EvaluationPopup({ room, seconds }: { room: RoomInfo; seconds: number }) {
  // The controller gets the route of this very sheet, so that it can remove it after its requests,
  // whatever else has been opened on top by then.
  const route = useRoute();
  const rating = useModel(() => new EvaluationController(room, seconds, route));
  const keyboard = useKeyboardHeight();
  // Claims the back action, in line with `dismissible: false`, so a stray gesture doesn't throw
  // away a half-written rating.
  useBack(() => true);
  const { hostTitle: host } = room;
  // Tracks only a closing by the user. After a successful rating the controller removes the route
  // itself, so that isn't counted as a refusal to rate.
  const close = () => {
    trackEvaluationClose();
    route.close();
  };
  // The verdicts start at 1, so `rating.verdict &&` is false only before a choice and never prints
  // a stray 0. The pale style merely shows that a label is still needed; what stops such a rating
  // is the check in the controller's `#submit`. The close mark stands outside the scrolling part,
  // so it stays in reach when the labels are many or the keyboard is up.
  return (
    <Panel keyboard={keyboard} style={{ maxHeight: w(608) }}>
      <FormScroll contentContainerStyle={s.content}>
        <Txt size={20} weight={700} color={colors.ink}>{`您对${host}的服务满意么?`}</Txt>
        <Txt size={14} color={colors.faint} style={s.note}>
          匿名评价
        </Txt>
        <View style={s.choices} role="radiogroup">
          {CHOICES.map(([verdict, name, picture]) => (
            <Choice
              key={verdict}
              {...{ name, picture }}
              isChosen={verdict === rating.verdict}
              onPress={() => rating.judge(verdict)}
            />
          ))}
        </View>
        {rating.verdict && <Reasons rating={rating} host={host} />}
        <Txt size={12} color={colors.faint} style={s.tip}>{`你的评价会让${host}做得更好哟～`}</Txt>
        {rating.verdict && (
          <JhButton
            text="匿名提交"
            act={rating.submit}
            onPressed={() => rating.submit.run()}
            width={260}
            style={[s.submit, !rating.canSubmit && s.pale]}
          />
        )}
      </FormScroll>
      <Tap role="button" aria-label="关闭" hitSlop={8} onPress={close} style={s.close}>
        <CloseMark />
      </Tap>
    </Panel>
  );
}

/**
 * The parent decides `isChosen` by comparing with the controller's verdict, so a choice keeps no
 * state and two can't be chosen at once.
 */
interface ChoiceProps {
  name: string;
  picture: string;
  isChosen: boolean;
  onPress: () => void;
}

/**
 * The picture's address is put together from name and state: "bad" when chosen gives
 * `images/evaluation_bad_on.png`, otherwise `images/evaluation_bad_off.png`. Each picture
 * therefore needs both variants.
 */
const Choice = ({ name, picture, isChosen, onPress }: ChoiceProps) => (
  <Tap sinks role="radio" aria-checked={isChosen} onPress={onPress} style={[s.choice, isChosen && s.chosen]}>
    <Img src={`images/evaluation_${picture}_${isChosen ? 'on' : 'off'}.png`} width={28} height={28} />
    <Txt size={16} weight={isChosen ? 600 : 400} color={isChosen ? colors.accent : colors.muted}>
      {name}
    </Txt>
  </Tap>
);

/**
 * The part that depends on the verdict. It is rendered only once there is one, as `rating.labels`
 * would otherwise offer the labels for a bad verdict. Switching the verdict swaps headings and
 * labels in place, while the text typed so far stays, because it lives in the controller.
 */
function Reasons({ rating, host }: { rating: EvaluationController; host: string }) {
  const isBad = rating.verdict === Verdict.bad;
  return (
    <>
      <Txt size={16} weight={600} color={colors.ink} style={s.heading}>
        {isBad ? '不满意，我要吐槽' : `${host}太棒了，我想夸夸`}
      </Txt>
      <View style={s.labels}>
        {rating.labels.map(({ id = 0, title }) => {
          // Several labels can be chosen together, hence the checkbox role here and the radio role
          // for the verdicts.
          const isChosen = rating.chosen.includes(id);
          return (
            <Tap
              key={id}
              sinks
              role="checkbox"
              aria-checked={isChosen}
              onPress={() => rating.toggle(id)}
              style={[s.label, isChosen && s.given]}
            >
              <Txt size={14} color={isChosen ? colors.accent : colors.muted}>
                {title}
              </Txt>
            </Tap>
          );
        })}
      </View>
      <View style={s.reason}>
        <Input
          value={rating.reason}
          onChangeText={(reason) => rating.setReason(reason)}
          limit={MOST}
          size={14}
          multiline
          numberOfLines={3}
          placeholder={`填写其他${isBad ? '不满意' : '满意'}的理由`}
          style={s.input}
        />
        <Txt size={12} color={colors.faint} style={s.count}>{`${countCharacters(rating.reason)}/${MOST}`}</Txt>
      </View>
    </>
  );
}

/**
 * An unchosen label has a transparent border of the same width as the coloured one, so choosing it
 * doesn't change its size or push its neighbours. The reason box is 84 high with a padding of 12,
 * which leaves 84 - 24 = 60, exactly three lines of 20; keep this in step with `numberOfLines`.
 * The counter is placed over the box's lower right corner and takes no room from the text.
 */
const s = sheet({
  content: { alignItems: 'center', paddingTop: 28, paddingHorizontal: 20, paddingBottom: 24 },
  note: { marginTop: 6 },
  choices: { flexDirection: 'row', gap: 15, marginTop: 22, alignSelf: 'stretch' },
  choice: {
    flex: 1,
    height: 52,
    borderRadius: 26,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: colors.ground,
  },
  chosen: { backgroundColor: colors.blush },
  heading: { marginTop: 24, alignSelf: 'flex-start' },
  labels: { flexDirection: 'row', flexWrap: 'wrap', gap: 9, marginTop: 12, alignSelf: 'stretch' },
  label: {
    height: 32,
    paddingHorizontal: 14,
    borderRadius: 16,
    borderWidth: 0.5,
    borderColor: 'transparent',
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  given: { borderColor: colors.accent, backgroundColor: colors.blush },
  reason: {
    height: 84,
    marginTop: 16,
    padding: 12,
    borderRadius: 12,
    alignSelf: 'stretch',
    backgroundColor: colors.ground,
  },
  input: { flex: 1, lineHeight: 20, textAlignVertical: 'top' },
  count: { position: 'absolute', right: 12, bottom: 8, fontVariant: ['tabular-nums'] },
  tip: { marginTop: 20 },
  submit: { marginTop: 14 },
  pale: { opacity: 0.5 },
  close: { position: 'absolute', top: 12, right: 12 },
});
