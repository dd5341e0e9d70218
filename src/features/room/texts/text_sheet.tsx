import type { ReactNode } from 'react';
import { View } from 'react-native';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';
import { SheetHead } from '#/components/sheet_head';

interface TextSheetProps extends Acting {
  title: string;
  onCancel: () => void;
  onConfirm: () => void;
  children: ReactNode;
}

/** A sheet with text fields, which rises with the keyboard. */
export function TextSheet({ title, act, onCancel, onConfirm, children }: TextSheetProps) {
  const keyboard = useKeyboardHeight();
  return (
    <Panel foot={20} keyboard={keyboard} style={{ maxHeight: screen.height - screen.top }}>
      <SheetHead
        title={title}
        before={
          <Tap role="button" onPress={onCancel} style={s.word}>
            <Txt size={16} color={colors.muted}>
              取消
            </Txt>
          </Tap>
        }
        action={
          <Tap role="button" guard onPress={onConfirm} style={s.word}>
            <ActWords act={act} color={colors.accent}>
              <Txt size={16} weight={600} color={colors.accent}>
                确认
              </Txt>
            </ActWords>
          </Tap>
        }
      />
      <View style={s.fields}>{children}</View>
    </Panel>
  );
}

const s = sheet({
  word: { height: 56, paddingHorizontal: 20, justifyContent: 'center' },
  fields: { flexShrink: 1, paddingHorizontal: 20, gap: 12 },
});
