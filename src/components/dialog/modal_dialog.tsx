import { useState } from 'react';
import { View } from 'react-native';
import { type Route, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Txt } from '#/base/views/txt';
import { type QuestionLook, showQuestion } from '#/utils/dialog_util';
import { ButtonRow, Card, type TextLook, Words } from './card';

const LINE = '#dfe4ec';
const RED = colors.danger;

interface ModalDialogProps {
  title: string;
  confirmText?: string;
  cancelText?: string;
  singleButton?: boolean;
  confirmCallback?: (dialog: Route) => void;
  /** False: the dialog stays until the callback closes it, so that a failed request can be tried again. */
  closeOnConfirm?: boolean;
}

/**
 * Asks a short question. True: confirmed, false: cancelled, undefined: closed with the back key.
 *
 *   if (await showModalDialog({ title: '确认退出当前账户吗？' })) logout();
 */
export const showModalDialog = (props: ModalDialogProps, look?: QuestionLook) =>
  showQuestion<boolean>(<ModalDialog {...props} />, look);

function ModalDialog(props: ModalDialogProps) {
  const { title, confirmText, cancelText, singleButton, confirmCallback, closeOnConfirm = true } = props;
  const route = useRoute();
  const cancel = { title: cancelText || '取消', onPress: () => route.close(false) };
  const confirm = {
    title: confirmText || '确定',
    textStyle: { color: RED },
    onPress() {
      if (closeOnConfirm) route.close(true);
      confirmCallback?.(route);
    },
  };
  const buttons = singleButton ? [confirm] : [cancel, confirm];
  return (
    <Card width={300} radius={16} buttons={<ButtonRow height={48} line={LINE} buttons={buttons} />}>
      <Words color="#000000" style={s.question}>
        {title}
      </Words>
    </Card>
  );
}

/** Asks for a line of text; undefined if it was not confirmed. */
export const showModalInputDialog = (props: { title: string; hintText: string }, look?: QuestionLook) =>
  showQuestion<string>(<ModalInputDialog {...props} />, look);

function ModalInputDialog({ title, hintText }: { title: string; hintText: string }) {
  const route = useRoute();
  const keyboard = useKeyboardHeight();
  const [text, setText] = useState('');
  return (
    <View style={{ marginBottom: keyboard }}>
      <Card width={290} radius={16} buttons={<CancelConfirm onConfirm={() => route.close(text)} />}>
        <Words size={18} color="#000000" style={s.words}>
          {title}
        </Words>
        <View style={s.box}>
          <Input autoFocus size={18} color="#000000" placeholder={hintText} value={text} onChangeText={setText} />
        </View>
      </Card>
    </View>
  );
}

interface TextSpan extends TextLook {
  text: string;
}

/** Asks with a text whose parts look different. True: confirmed. */
export const showModalRichDialog = (textSpans: readonly TextSpan[], look?: QuestionLook) =>
  showQuestion<boolean>(<ModalRichDialog textSpans={textSpans} />, look);

function ModalRichDialog({ textSpans }: { textSpans: readonly TextSpan[] }) {
  const route = useRoute();
  return (
    <Card width={290} radius={16} buttons={<CancelConfirm guard onConfirm={() => route.close(true)} />}>
      <Words size={18} color="#000000" style={[s.words, s.message]}>
        {textSpans.map(({ text, ...look }) => (
          <Txt key={text} {...look}>
            {text}
          </Txt>
        ))}
      </Words>
    </Card>
  );
}

function CancelConfirm({ guard, onConfirm }: { guard?: boolean; onConfirm: () => void }) {
  const route = useRoute();
  const buttons = [
    { title: '取消', textStyle: { size: 18 }, guard, onPress: () => route.close() },
    { title: '确认', textStyle: { size: 18, color: RED }, guard, onPress: onConfirm },
  ];
  return <ButtonRow height={50} line={LINE} buttons={buttons} />;
}

const s = sheet({
  question: { margin: 32, marginBottom: 32.5 },
  words: { margin: 15 },
  message: { marginBottom: 20 },
  box: {
    marginHorizontal: 10,
    marginBottom: 20,
    paddingHorizontal: 5,
    paddingVertical: 10,
    borderRadius: 6,
    borderWidth: 0.5,
    borderColor: 'rgba(0, 0, 0, 0.3)',
  },
});
