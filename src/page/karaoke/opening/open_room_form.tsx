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
  const s = useModel(() => new ChatRoomFormState(page, choice));
  s.choice = choice;
  useRedraw(s.opening);
  const keyboard = useKeyboardHeight();
  return (
    <View style={styles.form}>
      <JhButton
        text={s.opening.isUnderWay ? '正在创建…' : '创建房间'}
        width={260}
        onPressed={() => s.create()}
        style={[styles.create, { bottom: Math.max(screen.bottom + w(68), keyboard + w(12)) }]}
      />
    </View>
  );
}

const styles = {
  create: { position: 'absolute', alignSelf: 'center' } as const,
  form: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' } as const,
};
