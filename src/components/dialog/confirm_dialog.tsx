import type { ReactNode } from 'react';
import { View } from 'react-native';
import { type Route, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { type QuestionLook, showQuestion } from '#/utils/dialog_util';
import { ButtonRow, Card, type TextLook, Words } from './card';

interface ConfirmDialogProps {
  title?: string;
  titleWidget?: ReactNode;
  content?: string;
  contentStyle?: TextLook;
  contentWidget?: ReactNode;
  /** "singleBtn" has no cancel button. */
  confirmDialogType?: 'singleBtn' | 'doubleBtn';
  cancelBtnText?: string;
  cancelBtnStyle?: TextLook;
  confirmBtnText: string;
  confirmBtnStyle?: TextLook;
  /** A button without a callback closes the dialog; with one, the dialog stays until the callback closes it. */
  cancelBtnCallback?: (dialog: Route) => void;
  confirmBtnCallback?: (dialog: Route) => void;
}

/**
 * Asks for a yes. True: confirmed, false: cancelled, undefined: closed with the back key.
 *
 *   if (await showConfirmDialog({ title: '实名认证', confirmBtnText: '立刻认证' })) certify();
 */
export const showConfirmDialog = (props: ConfirmDialogProps, look?: QuestionLook) =>
  showQuestion<boolean>(<ConfirmDialog {...props} />, look);

export function ConfirmDialog(props: ConfirmDialogProps) {
  const { title, titleWidget, content, contentStyle, contentWidget, confirmDialogType } = props;
  const { cancelBtnText = '取消', cancelBtnStyle, cancelBtnCallback } = props;
  const { confirmBtnText, confirmBtnStyle, confirmBtnCallback } = props;
  const route = useRoute();
  const cancel = {
    title: cancelBtnText,
    textStyle: { size: 18, color: '#666666', ...cancelBtnStyle },
    guard: true,
    onPress: () => (cancelBtnCallback ? cancelBtnCallback(route) : route.close(false)),
  };
  const confirm = {
    title: confirmBtnText,
    textStyle: { size: 18, color: colors.accent, ...confirmBtnStyle },
    guard: true,
    onPress: () => (confirmBtnCallback ? confirmBtnCallback(route) : route.close(true)),
  };
  const buttons = confirmDialogType === 'singleBtn' ? [confirm] : [cancel, confirm];
  return (
    <Card width={290} radius={15} buttons={<ButtonRow height={50} buttons={buttons} />}>
      <View style={s.words}>
        {titleWidget ??
          (title !== undefined && (
            <Words size={18} weight={600} color="#000000" style={s.part}>
              {title}
            </Words>
          ))}
        {contentWidget ??
          (content !== undefined && (
            <Words size={14} color={colors.faint} style={s.part} {...contentStyle}>
              {content}
            </Words>
          ))}
      </View>
    </Card>
  );
}

const s = sheet({
  words: { paddingTop: 28, paddingHorizontal: 35, paddingBottom: 11 },
  part: { marginBottom: 13 },
});
