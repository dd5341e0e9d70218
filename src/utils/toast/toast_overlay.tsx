import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Guarded } from '#/base/navigator/guarded';
import { Obs, useObs } from '#/base/observable';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { FadeAnimation, TOAST_MOVE_MS, ToastTransitionAnimation } from './toast_animations';

/** Longer waits would end at once. */
const LONGEST_WAIT = 2 ** 31 - 1;

interface ToastOptions {
  view: ReactNode;
  groupKey: string;
  key?: unknown;
  /** From the start of the entrance to the end. */
  duration: number;
  /** Slides in and out within its time; others fade, and begin to leave when their time is over. */
  slides: boolean;
  onDismiss?: () => void;
}

class Toast {
  static count = 0;
  readonly id = ++Toast.count;
  leaving = false;
  #timer: ReturnType<typeof setTimeout>;

  constructor(readonly options: ToastOptions) {
    const { slides, duration } = options;
    const stay = slides ? Math.max(TOAST_MOVE_MS, duration - TOAST_MOVE_MS) : duration;
    this.#timer = setTimeout(() => this.leave(), Math.min(stay, LONGEST_WAIT));
  }

  leave() {
    if (this.leaving) return;
    this.leaving = true;
    clearTimeout(this.#timer);
    this.#timer = setTimeout(() => this.remove(), TOAST_MOVE_MS);
    toasts.value = [...toasts.value];
  }

  remove() {
    clearTimeout(this.#timer);
    if (!toasts.value.includes(this)) return;
    toasts.value = toasts.value.filter((toast) => toast !== this);
    this.options.onDismiss?.();
  }
}

const toasts = new Obs<readonly Toast[]>([]);

/** Of calls: they lie over everything else that is told. */
export const CALL_GROUP = '_toastCallKey';
const isCall = ({ options }: Toast) => options.groupKey === CALL_GROUP;

/** Shows a toast. Others of its group leave: there is one at a time. */
export function showToast(options: ToastOptions) {
  const others = toasts.value.filter((toast) => toast.options.groupKey === options.groupKey && !toast.leaving);
  for (const toast of others) toast.leave();
  toasts.value = [...toasts.value, new Toast(options)].sort((a, b) => Number(isCall(a)) - Number(isCall(b)));
}

/** Takes toasts away at once. */
export function removeToasts(which: (toast: ToastOptions) => boolean) {
  for (const toast of toasts.value) if (which(toast.options)) toast.remove();
}

/** Lies above every page, and clear of the keyboard. Touches beside a toast reach the page. */
export const ToastOverlay = () =>
  useObs(toasts).map(({ id, leaving, options }) => <ToastView key={id} leaving={leaving} options={options} />);

function ToastView({ leaving, options }: { leaving: boolean; options: ToastOptions }) {
  const bottom = useKeyboardHeight();
  const Animation = options.slides ? ToastTransitionAnimation : FadeAnimation;
  return (
    <View style={[StyleSheet.absoluteFill, s.toast, { bottom }]} accessibilityLiveRegion="polite">
      <Animation leaving={leaving}>
        <Guarded instead={null}>{options.view}</Guarded>
      </Animation>
    </View>
  );
}

const s = StyleSheet.create({ toast: { pointerEvents: 'box-none' } });
