import { useEffect, useRef, useState } from 'react';
import { type Route, useRoute } from '#/base/navigation';
import { showQuestion } from '#/utils/dialog_util';
import { ConfirmDialog } from './confirm_dialog';

interface CountDownPopAlterProps {
  content: string;
  /** In seconds. */
  countDown?: number;
  /** Takes the user off the mic and closes the dialog: at a tap on the left button, or a second after the count of 0. */
  confirmBtnCallback: (dialog: Route) => void;
}

/** Warns a guest whose microphone has stayed closed that their time on the mic is about to end. */
export const showCountDownPopAlter = (props: CountDownPopAlterProps) => showQuestion(<CountDownPopAlter {...props} />);

function CountDownPopAlter({ content, countDown = 15, confirmBtnCallback }: CountDownPopAlterProps) {
  const route = useRoute();
  const [left, setLeft] = useState(countDown);
  const timer = useRef<ReturnType<typeof setInterval>>(undefined);

  useEffect(() => {
    let seconds = countDown;
    timer.current = setInterval(() => {
      if (seconds > 0) return setLeft(--seconds);
      clearInterval(timer.current);
      confirmBtnCallback(route);
    }, 1000);
    return () => clearInterval(timer.current);
  }, [countDown, confirmBtnCallback, route]);

  const stay = () => {
    clearInterval(timer.current);
    route.close();
  };
  return (
    <ConfirmDialog
      content={content}
      cancelText={`下麦（${left}s）`}
      onCancel={confirmBtnCallback}
      confirmText="关闭"
      onConfirm={stay}
    />
  );
}

interface CountDownToDismissProps {
  content?: string;
  countDownSeconds: number;
  /** When the time to answer began, by this device's clock. */
  startTimeMs: number;
}

/** Asks whether the user is still there. True: yes; undefined: the time to answer is over. */
export const showCountDownToDismissDialog = (props: CountDownToDismissProps) =>
  showQuestion<boolean>(<CountDownToDismissDialog {...props} />, { mustAnswer: true });

function CountDownToDismissDialog({ content, countDownSeconds, startTimeMs }: CountDownToDismissProps) {
  const route = useRoute();
  const end = startTimeMs + countDownSeconds * 1000;
  const [left, setLeft] = useState(() => secondsUntil(end));

  useEffect(() => {
    const timer = setInterval(() => {
      const seconds = secondsUntil(end);
      setLeft(seconds);
      if (seconds === 0) route.close(); // under another route it stays, and tries again a second later
    }, 1000);
    return () => clearInterval(timer);
  }, [end, route]);

  return (
    <ConfirmDialog singleButton content={[content, `倒计时：${left}s`].filter(Boolean).join('\n')} confirmText="确定" />
  );
}

const secondsUntil = (time: number) => Math.max(0, Math.trunc((time - Date.now()) / 1000));
