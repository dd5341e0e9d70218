import { useState } from 'react';
import { View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { type QuestionLook, showQuestion } from '#/utils/dialog_util';
import { ButtonRow, Card, Words } from './card';

/** Asks for a line of text; undefined if it was not confirmed. */
export const showModalInputDialog = (props: { title: string; hintText: string }, look?: QuestionLook) =>
  showQuestion<string>(<ModalInputDialog {...props} />, look);

function ModalInputDialog({ title, hintText }: { title: string; hintText: string }) {
  const route = useRoute();
  const keyboard = useKeyboardHeight();
  const [text, setText] = useState('');
  const buttons = [
    { title: '取消', onPress: () => route.close() },
    { title: '确认', onPress: () => route.close(text) },
  ];
  return (
    <View style={{ marginBottom: keyboard }}>
      <Card buttons={<ButtonRow buttons={buttons} />}>
        <Words size={18} weight={600} color={colors.ink} style={s.words}>
          {title}
        </Words>
        <View style={s.box}>
          <Input autoFocus size={16} color={colors.ink} placeholder={hintText} value={text} onChangeText={setText} />
        </View>
      </Card>
    </View>
  );
}

const s = sheet({
  words: { marginTop: 24, marginBottom: 16 },
  box: { marginHorizontal: 20, marginBottom: 20, padding: 12, borderRadius: 12, backgroundColor: colors.ground },
});
