import type { ReactElement } from 'react';
import { CALL_GROUP, removeToasts, showToast } from './toast_overlay';
import { ToastRectWrap, ToastWrap } from './toast_wrap';

const DEFAULT_GROUP = '_defaultKey';
const LONGEST_IN_CAPSULE = 13;

interface Options {
  /** Takes the other toasts of the default group away first. */
  dismissOtherToast?: boolean;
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
}

/** Shows a message above everything: mostly a text, else a view of its own. */
export function showToastWidget(message: ReactElement | string, options: Options = {}) {
  if (options.dismissOtherToast) dismissDefaultAllToast();

  const view = fitting(typeof message === 'string' ? <ToastWrap text={inPlainWords(message)} /> : message);
  const isText = view.type === ToastWrap || view.type === ToastRectWrap;
  const { duration = 2300, groupKey = DEFAULT_GROUP, key, slides = isText, onDismiss } = options;
  showToast({ view, duration, groupKey, key, slides, onDismiss });
}

/** Error names and codes are for logs, not for the user. */
export const inPlainWords = (text: string) =>
  text.replace(/(http error|\w*Error): .*/s, '网络异常，请稍后重试').replace(/错误码：-?\d+, /, '');

/** Long texts get the larger form. */
function fitting(view: ReactElement): ReactElement {
  const { text } = view.props as { text?: string | null };
  const isLong = view.type === ToastWrap && text && text.length > LONGEST_IN_CAPSULE;
  return isLong ? <ToastRectWrap text={text} /> : view;
}

export const dismissDefaultAllToast = () => dismissGroupKeyAllToast(DEFAULT_GROUP);
export const dismissCallAllToast = () => dismissGroupKeyAllToast(CALL_GROUP);
export const dismissAllToast = () => removeToasts(() => true);
/** Messages, invitations and calls, but not what the app says itself. */
export const dismissNews = () => removeToasts(({ groupKey }) => groupKey !== DEFAULT_GROUP);

export function dismissGroupKeyAllToast(groupKey: string) {
  removeToasts((toast) => toast.groupKey === groupKey);
}

/** Takes away the toast that was shown with the key, in the default group only. */
export function dismissKeyToast(key: Options['key']) {
  if (key) removeToasts((toast) => toast.groupKey === DEFAULT_GROUP && toast.key === key);
}
