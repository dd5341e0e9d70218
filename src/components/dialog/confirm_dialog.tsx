import type { ReactNode } from 'react';
import { View } from 'react-native';
import { type Route, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { type QuestionLook, showQuestion } from '#/utils/dialog_util';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { ButtonRow, Card, Words } from './card';

export interface ConfirmDialogProps {
  /** Above the words. */
  picture?: ReactNode;
  title?: string;
  /** What there is to know about it: words, or a view. */
  content?: ReactNode;
  confirmText?: string;
  cancelText?: string;
  /** Only tells something. */
  singleButton?: boolean;
  /** Deletes, ends or shuts out: what can't be undone by another tap. */
  destructive?: boolean;
  /**
   * A button without a callback closes the dialog; with one, the dialog stays until the callback closes it. A callback
   * that gives a promise shows that it takes long.
   */
  onConfirm?: (dialog: Route) => unknown;
  onCancel?: (dialog: Route) => void;
}

/**
 * The app's one question. True: confirmed, false: cancelled, undefined: closed in another way.
 *
 *   if (await showConfirmDialog({ title: '确定移除该成员吗？', destructive: true })) remove();
 */
export const showConfirmDialog = (props: ConfirmDialogProps, look?: QuestionLook) =>
  showQuestion<boolean>(<ConfirmDialog {...props} />, look);

/** Asks a user who leaves something unfinished. True: give it up. */
export async function givesUp(
  words: Pick<ConfirmDialogProps, 'title' | 'content'> = { title: '确定要放弃编辑吗' },
): Promise<boolean> {
  return (await showConfirmDialog({ ...words, cancelText: '放弃', confirmText: '继续编辑' })) === false;
}

export function ConfirmDialog(props: ConfirmDialogProps) {
  const { picture, title, content, confirmText, cancelText, singleButton, destructive, onConfirm, onCancel } = props;
  const route = useRoute();
  const cancel = {
    title: cancelText || '取消',
    guard: true,
    onPress: () => (onCancel ? onCancel(route) : route.close(false)),
  };
  const confirm = {
    title: confirmText || '确定',
    kind: destructive ? ('destructive' as const) : undefined,
    guard: true,
    onPress: () => (onConfirm ? void ShowProgressHud.during(Promise.resolve(onConfirm(route))) : route.close(true)),
  };
  const hasBoth = !!title && !!content;
  return (
    <Card buttons={<ButtonRow buttons={singleButton ? [confirm] : [cancel, confirm]} />}>
      <View style={s.words}>
        {picture}
        {!!title && (
          <Words size={hasBoth ? 18 : 16} weight={600} color={colors.ink}>
            {title}
          </Words>
        )}
        {content && typeof content === 'string' ? (
          <Words size={hasBoth ? 14 : 16} weight={hasBoth ? 400 : 500} color={hasBoth ? colors.muted : colors.ink}>
            {content}
          </Words>
        ) : (
          content || null
        )}
      </View>
    </Card>
  );
}

const s = sheet({ words: { paddingTop: 28, paddingHorizontal: 20, paddingBottom: 24, gap: 10 } });
