/*
 * Asks a yes-or-no question in a box with two text buttons. The answer travels through the route:
 * closing it with true or false settles the caller's promise. The caller's look is spread last, so
 * it can override the dimming.
 */
import { type Route, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { type QuestionLook, showQuestion } from '#/utils/dialog_util';
import { ButtonRow, Card, Words } from './card';

interface ConfirmToastProps {
  title: string;
  cancelText: string;
  confirmText: string;
  /** The box stays until the callback closes it. */
  onCancel?: (box: Route) => void;
}

/** Asks as the system does. True: confirmed, false: cancelled, undefined: closed with the back key. */
export const showConfirmToast = (props: ConfirmToastProps, look?: QuestionLook) =>
  showQuestion<boolean>(<ConfirmToast {...props} />, { dim: 0.5, ...look });

function ConfirmToast({ title, cancelText, confirmText, onCancel }: ConfirmToastProps) {
  const route = useRoute();
  const buttons = [
    {
      title: cancelText,
      textStyle: { size: 18, color: '#666666' },
      // With a callback, the promise stays open until that callback closes the box, and gives
      // whatever value it closes it with.
      onPress: () => (onCancel ? onCancel(route) : route.close(false)),
    },
    {
      title: confirmText,
      textStyle: { size: 18, color: '#007aff' },
      guard: true,
      // Confirming has no callback: the caller acts on the true it gets.
      onPress: () => route.close(true),
    },
  ];
  return (
    <Card width={300} radius={15} buttons={<ButtonRow height={50} buttons={buttons} />}>
      <Words size={18} color="#000000" style={s.title}>
        {title}
      </Words>
    </Card>
  );
}

const s = sheet({ title: { marginVertical: 19, marginHorizontal: 25 } });
