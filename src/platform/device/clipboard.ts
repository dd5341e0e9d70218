import { addClipboardListener, getStringAsync, setStringAsync } from 'expo-clipboard';

export interface Clipboard {
  /** The text in it; empty without one. */
  read(): Promise<string>;
  write(text: string): Promise<void>;
  /** The result ends it. */
  onChange(listener: () => void): () => void;
}

export const clipboard: Clipboard = {
  read: () => getStringAsync(),
  write: async (text) => void (await setStringAsync(text)),
  onChange(listener) {
    const listening = addClipboardListener(listener);
    return () => listening.remove();
  },
};
