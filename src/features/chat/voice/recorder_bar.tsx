/*
 * Draws the bar to hold for speaking and passes its touches to the chat's `Recorder`, which keeps
 * the status. The recorder asks for a redraw when that changes, and the bar picks its words and
 * colours by it.
 */
import { useEffect, useRef } from 'react';
import { PanResponder, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useCovered } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import type { ChatViewProps } from '../feature_views';
import { Recorder, type RecordStatus } from './recorder';

const WORDS: Record<RecordStatus, string> = {
  none: '按住说话',
  recording: '松手发送',
  panningToCancel: '上滑取消',
};

/** Records for as long as a finger lies on it. */
export function RecorderBar({ chat }: ChatViewProps) {
  const recorder = chat.part(Recorder);
  useRedraw(recorder);
  // Drops a running recording when the bar disappears, since no finger could end it any more.
  useEffect(() => recorder?.cancel, [recorder]);
  useCovered(() => recorder?.cancel()); // as by an incoming call
  // Kept in a ref because the bar is redrawn during the touch, and a new responder would have lost
  // the running gesture.
  const fingers = useRef(
    PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderGrant: () => void recorder?.press(),
      onPanResponderMove: (_, { dy }) => recorder?.move(dy),
      onPanResponderRelease: () => recorder?.release(),
      onPanResponderTerminate: () => recorder?.cancel(),
      // Keeps the touch when another view asks for it. If the system takes it anyway, the handler
      // above drops the recording.
      onPanResponderTerminationRequest: () => false,
    }),
  ).current.panHandlers;
  const status = recorder?.status ?? 'none';
  return (
    <View {...fingers} role="button" aria-label={WORDS[status]} style={[s.bar, status !== 'none' && s.held]}>
      <Txt size={16} weight={500} color={status === 'panningToCancel' ? colors.danger : colors.ink}>
        {WORDS[status]}
      </Txt>
    </View>
  );
}

const s = sheet({
  bar: {
    flex: 1,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.ground,
    userSelect: 'none',
  },
  held: { maxWidth: 191, marginHorizontal: 'auto', backgroundColor: colors.blush },
});
