/*
 * Draws the page on which a voice signature is recorded, heard and confirmed. The state's
 * recordStatus picks one of three sets of controls: ready, recording or recordSuccess. The views
 * keep no data about the recording; their buttons call methods of the state or of its player,
 * which then cause a redraw. The state also closes the route, with the recorded voice on
 * confirming and without a value on leaving.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Animated, ScrollView, StyleSheet, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { nativeDriver } from '#/base/motion';
import { useBack, useCovered, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { GradientCircularProgressIndicator } from '#/components/animation/progress_ring';
import { CommonHeaderWidget } from '#/components/common_header';
import type { OwnSignaturePlayer } from '#/features/voice_signature/signature_player';
import { EditRecordVoiceState, LONGEST } from './edit_record_voice_state';

/** Records the user's voice signature. */
export default function EditRecordVoice() {
  const state = useModel(() => new EditRecordVoiceState());
  const route = useRoute();
  // The header and the back key share this way out, so both ask before a recording is given up.
  const leave = () => void state.leave(route);
  // Covering the page stops the recording without a question. One of 5 seconds or more is kept and
  // can be played on return, while a shorter one is discarded.
  useCovered(state.rest); // an incoming call would be recorded
  // The answer to back is needed at once, but leaving may first wait for a dialog. So back is
  // reported as handled, and the state closes the route later if the user agrees.
  useBack(() => {
    leave();
    return true;
  });
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="语音录制" onBack={leave} />
      <ScrollView contentContainerStyle={s.content}>
        <HintCard state={state} />
        {state.recordStatus === 'ready' && <Ready state={state} />}
        {state.recordStatus === 'recording' && <UnderWay state={state} />}
        {state.recordStatus === 'recordSuccess' && state.player && <Recorded state={state} player={state.player} />}
      </ScrollView>
    </View>
  );
}

function HintCard({ state }: { state: EditRecordVoiceState }) {
  return (
    <View style={s.card}>
      <View style={s.heading}>
        <Txt size={18} weight={600} color={colors.ink}>
          说点什么介绍自己吧~
        </Txt>
        <Tap role="button" onPress={state.changeHint} style={s.change}>
          <View style={s.pill}>
            <Icon name="arrow-clockwise-bold" size={12} color={colors.ink} />
            <Txt size={12} weight={500} color={colors.ink}>
              换一换
            </Txt>
          </View>
        </Tap>
      </View>
      <Txt size={isShort ? 16 : 18} color={colors.muted} style={s.hint}>
        {state.hintList[state.hintIndex]}
      </Txt>
    </View>
  );
}

/**
 * Missing seconds or a missing note leave their text blank but still in the layout. The fixed
 * heights of 42 and 18 then keep the button from moving when one set of controls replaces another.
 */
interface ControlsProps {
  seconds?: number;
  caption: string;
  note?: string;
  children: ReactNode;
}

/** Seconds, buttons and captions. The large button has the same place in all three states. */
const Controls = ({ seconds, caption, note, children }: ControlsProps) => (
  <View style={s.controls}>
    <Txt size={30} weight={700} color={colors.ink} style={s.seconds}>
      {seconds === undefined ? '' : `${seconds}S`}
    </Txt>
    <View style={s.row}>{children}</View>
    <Txt size={16} weight={500} color={colors.ink}>
      {caption}
    </Txt>
    <Txt size={12} color={colors.faint} style={s.note}>
      {note}
    </Txt>
  </View>
);

/**
 * The ring stays still here. It is used all the same, so that the button looks as it does after
 * recording.
 */
const Ready = ({ state }: { state: EditRecordVoiceState }) => (
  <Controls caption="点击录制" note="录制时间不能少于5s">
    <PulsingRing when={false}>
      <MainButton icon="microphone-fill" label="开始录制" onPress={state.start} />
    </PulsingRing>
  </Controls>
);

/**
 * The duration counts whole seconds, so the ring grows in steps: 15 seconds give 15 / 60 = 0.25.
 * At 60 it is full, and the state stops by itself.
 */
const UnderWay = ({ state }: { state: EditRecordVoiceState }) => (
  <Controls seconds={state.duration} caption="录制中">
    <Tap sinks role="button" aria-label="停止录制" onPress={state.stop} style={s.main}>
      <GradientCircularProgressIndicator
        radius={50}
        strokeWidth={6}
        value={state.duration / LONGEST}
        colors={gradients.accent}
        backgroundColor={colors.blush}
      />
      <View style={s.square} />
    </Tap>
  </Controls>
);

function Recorded({ state, player }: { state: EditRecordVoiceState; player: OwnSignaturePlayer }) {
  const route = useRoute();
  // The player changes on its own, apart from the page's state. Without this, the remaining
  // seconds and the icon would stay as they were last drawn.
  useRedraw(player);
  const { isPlaying } = player;
  return (
    <Controls seconds={player.remaining} caption="点击播放">
      <Tap sinks role="button" onPress={state.again} style={[s.small, s.again]}>
        <Txt size={14} weight={500} color={colors.link}>
          重录
        </Txt>
      </Tap>
      <PulsingRing when={isPlaying}>
        <MainButton
          icon={isPlaying ? 'pause-fill' : 'play-fill'}
          label={isPlaying ? '停止播放' : '播放'}
          onPress={player.tap}
        />
      </PulsingRing>
      <Tap sinks role="button" aria-label="确认" onPress={() => state.confirm(route)} style={[s.small, s.done]}>
        <Icon name="check-bold" size={22} color={colors.white} />
      </Tap>
    </Controls>
  );
}

/**
 * The label is for screen readers, since the button itself shows only the icon.
 */
interface MainButtonProps {
  icon: IconName;
  label: string;
  onPress: () => void;
}

/**
 * The area to tap is 100 wide and the coloured disc 74, which leaves (100 - 74) / 2 = 13 of the
 * ring visible on each side.
 */
const MainButton = ({ icon, label, onPress }: MainButtonProps) => (
  <Tap sinks role="button" aria-label={label} onPress={onPress} style={s.main}>
    <Gradient colors={gradients.accent} direction="diagonal" style={s.disc}>
      <Icon name={icon} size={30} color={colors.white} />
    </Gradient>
  </Tap>
);

/** A ring around the button. It pulses while the recording plays. */
function PulsingRing({ when, children }: { when: boolean; children: ReactNode }) {
  // Made once and kept over redraws. A new value on each redraw would part the view from the
  // running animation.
  const [size] = useState(() => new Animated.Value(1));
  useEffect(() => {
    // Stopping the loop leaves the ring at whatever size it had, so it is set back to full size
    // here. The cleanup of the previous effect has run by then, so no animation works against it.
    if (!when) return size.setValue(1);
    const to = (toValue: number) => Animated.timing(size, { toValue, duration: 600, useNativeDriver: nativeDriver });
    // One beat takes 600 ms down and 600 ms up. At 0.8 the ring is 80 wide, so 3 of it still show
    // on each side of the disc of 74.
    const pulse = Animated.loop(Animated.sequence([to(0.8), to(1)]));
    pulse.start();
    return () => pulse.stop();
  }, [when, size]);
  return (
    <View>
      <Animated.View style={[s.ring, { transform: [{ scale: size }] }]} />
      {children}
    </View>
  );
}

/** Short screens get less space around the texts, so that nothing has to be scrolled. */
const isShort = screen.height < w(640);

/**
 * The ring is positioned absolutely and as large as the main button, so it lies right behind it.
 * The progress ring, with a radius of 50, fills the same square. Change these sizes together.
 */
const s = {
  ...sheet({
    content: { flexGrow: 1, paddingHorizontal: 16, paddingTop: 16, paddingBottom: isShort ? 16 : 70 },
    card: {
      minHeight: isShort ? 182 : 250,
      padding: 20,
      paddingTop: 12,
      borderRadius: 20,
      backgroundColor: colors.blush,
    },
    heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    change: { height: 44, justifyContent: 'center', paddingLeft: 10 },
    pill: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 4,
      height: 26,
      paddingHorizontal: 10,
      borderRadius: 13,
      backgroundColor: colors.card,
    },
    hint: { marginTop: 10, lineHeight: isShort ? 28 : 34 },
    controls: { flex: 1, minHeight: 230, alignItems: 'center', justifyContent: 'flex-end' },
    seconds: { height: 42, fontVariant: ['tabular-nums'] },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 44,
      marginTop: 14,
      marginBottom: 12,
    },
    main: {
      width: 100,
      height: 100,
      borderRadius: 50,
      alignItems: 'center',
      justifyContent: 'center',
    },
    ring: {
      position: 'absolute',
      width: 100,
      height: 100,
      borderRadius: 50,
      backgroundColor: colors.blush,
    },
    disc: { width: 74, height: 74, borderRadius: 37, alignItems: 'center', justifyContent: 'center' },
    square: { position: 'absolute', width: 28, height: 28, borderRadius: 8, backgroundColor: colors.accent },
    small: { width: 50, height: 50, borderRadius: 25, alignItems: 'center', justifyContent: 'center' },
    again: { backgroundColor: colors.ground },
    done: { backgroundColor: colors.good },
    note: { height: 18, marginTop: 6 },
  }),
  ...StyleSheet.create({ page: { flex: 1, backgroundColor: colors.card } }),
};
