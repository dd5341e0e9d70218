import type { ReactElement } from 'react';
import { emiter } from '#/base/events';
import { Dadavav } from '#/model/dadavav';
import { CALL_GROUP, removeToasts, showToast } from './toast_overlay';
import { ToastRectWrap, ToastWrap } from './toast_wrap';

const DEFAULT_GROUP = '_defaultKey';
const LONGEST_IN_CAPSULE = 13;

interface Options {
  /** Takes the other toasts of the default group away first, or whatever `dismissOtherToastFun` takes away. */
  dismissOtherToast?: boolean;
  dismissOtherToastFun?: () => void;
  /** Milliseconds from the start of its entrance to its end. */
  duration?: number;
  /** A group shows one toast at a time. */
  groupKey?: string;
  /** For `dismissKeyToast`. */
  key?: object | symbol | string;
  /** Slides like a text instead of fading. */
  slides?: boolean;
  /** Called once when the toast has gone, whichever way. */
  onDismiss?: () => void;
  /** It tells why the user is on another page by now, or off the mic: nothing else that he misses takes its place. */
  isReason?: boolean;
  /** It tells what is under way: when the user is back it would be wrong, and he first reads what else he was told. */
  isPassing?: boolean;
}

/** What the user reads when he is back. Of several the latest counts. */
let missed: { message: string; options: Options } | undefined;
emiter.on('app_lifecycle_resumed', () => {
  const toast = missed;
  missed = undefined;
  if (toast) showToastWidget(toast.message, toast.options);
});

/**
 * Shows a message above everything: mostly a text, else a view of its own. While the user looks at something else a text
 * would have come and gone: it waits for him.
 */
export function showToastWidget(message: ReactElement | string, options: Options = {}) {
  const { isAway } = Dadavav.instance;
  if (isAway && typeof message === 'string') {
    if (options.isReason || !(options.isPassing || missed?.options.isReason)) missed = { message, options };
    return;
  }
  const { dismissOtherToast, dismissOtherToastFun = dismissDefaultAllToast } = options;
  if (dismissOtherToast) dismissOtherToastFun();

  const view = fitting(typeof message === 'string' ? <ToastWrap text={inPlainWords(message)} /> : message);
  const isText = view.type === ToastWrap || view.type === ToastRectWrap;
  const { duration = 2300, groupKey = DEFAULT_GROUP, key, slides = isText, isPassing, onDismiss } = options;
  showToast({ view, duration, groupKey, key, slides, isPassing, onDismiss });
}

/** What requests without an answer say of themselves is for logs, and so is the number of what has failed. */
export const inPlainWords = (text: string) =>
  text.replace(/(http error|\w*Error): .*/s, '网络异常，请稍后重试').replace(/错误码：-?\d+, /, '');

/** A long text doesn't fit the capsule. */
function fitting(view: ReactElement): ReactElement {
  const { text } = view.props as { text?: string | null };
  const isLong = view.type === ToastWrap && text && text.length > LONGEST_IN_CAPSULE;
  return isLong ? <ToastRectWrap text={text} /> : view;
}

export function dismissDefaultAllToast() {
  missed = undefined;
  dismissGroupKeyAllToast(DEFAULT_GROUP);
}
export const dismissCallAllToast = () => dismissGroupKeyAllToast(CALL_GROUP);
export function dismissAllToast() {
  missed = undefined;
  removeToasts(() => true);
}
/** Messages, invitations and calls, but not what the app says itself. */
export const dismissNews = () => removeToasts(({ groupKey }) => groupKey !== DEFAULT_GROUP);

export function dismissGroupKeyAllToast(groupKey: string) {
  removeToasts((toast) => toast.groupKey === groupKey);
}

/** Takes away the toast that was shown with the key, in the default group only. */
export function dismissKeyToast(key: Options['key']) {
  if (!key) return;
  if (missed?.options.key === key) missed = undefined;
  removeToasts((toast) => toast.groupKey === DEFAULT_GROUP && toast.key === key);
}
