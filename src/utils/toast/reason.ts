import { showToastWidget } from './toast_util';

/** A toast that explains why the user is on another page by now, or off the mic. */
export const showToastReason = (...[text, options]: Parameters<typeof showToastWidget>) =>
  showToastWidget(text, { ...options, isReason: true });
