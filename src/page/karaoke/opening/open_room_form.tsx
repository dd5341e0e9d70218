import { StyleSheet, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ChatRoomFormState, type Choice } from './room_form_state';

/** One of the two forms of the page for a new chat room. All choices stand on the page; here is what begins the room. */
export function OpenRoomTypeWidget(choice: Choice) {
  const page = useRoute();
  const s = useModel(() => new ChatRoomFormState(page, choice));
  s.choice = choice;
  useRedraw(s.opening);
  const keyboard = useKeyboardHeight();
  return (
    <View style={styles.form}>
      <Tap
        sinks
        role="button"
        aria-busy={s.opening.isUnderWay}
        onPress={() => s.create()}
        style={[styles.create, { bottom: w(68) + keyboard }]}
      >
        <Txt size={16} weight={700} color={colors.accent}>
          创建房间
        </Txt>
      </Tap>
    </View>
  );
}

const styles = {
  ...sheet({
    create: {
      position: 'absolute',
      left: 16,
      width: 343,
      height: 50,
      borderRadius: 25,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.card,
    },
  }),
  form: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' } as const,
};
