import type { Clipboard } from './clipboard';

export const clipboard: Clipboard = {
  read: () => navigator.clipboard.readText().catch(() => ''), // the user may refuse
  write: (text) => navigator.clipboard.writeText(text),
  onChange(listener) {
    document.addEventListener('copy', listener);
    return () => document.removeEventListener('copy', listener);
  },
};
