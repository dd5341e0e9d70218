import { StyleSheet, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { screen, w } from '#/base/screen';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { JhButton } from '#/components/jh_button';
import { ChatRoomFormState, type Choice } from './room_form_state';

/** The button that opens a room of one kind, with what was chosen on the page. */
export function OpenRoomTypeWidget(choice: Choice) {
  const page = useRoute();
  const form = useModel(() => new ChatRoomFormState(page, choice));
  form.choice = choice;
  useRedraw(form.opening);
  const keyboard = useKeyboardHeight();
  return (
    <View style={s.form}>
      <JhButton
        text={form.opening.isUnderWay ? '正在创建…' : '创建房间'}
        width={260}
        onPressed={() => form.create()}
        style={[s.create, { bottom: Math.max(screen.bottom + w(68), keyboard + w(12)) }]}
      />
    </View>
  );
}

const s = {
  create: { position: 'absolute', alignSelf: 'center' } as const,
  form: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' } as const,
};
