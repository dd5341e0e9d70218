import type { TextInput, TextInputProps } from 'react-native';

/** Tells when a word that was put together from several keys is complete. */
export function onComposed(input: TextInput | null, work: (text: string) => void) {
  const element = input as unknown as HTMLInputElement | null;
  const end = () => work(element?.value ?? '');
  element?.addEventListener('compositionend', end);
  return () => element?.removeEventListener('compositionend', end);
}

/** Browsers tell it with each event of the field. */
export const mayBeUnfinished = (_text: string) => false;

/** Whether a key only ends such a word. Safari sends it after the word's end, and marks it by this code. */
export const endsWord = ({ isComposing, keyCode }: KeyboardEvent) => isComposing || keyCode === 229;

/** Enter sends from fields with the `submitBehavior` "submit", which browsers don't know. Shift and Enter begin a line. */
export function enterKey({ submitBehavior, onSubmitEditing }: TextInputProps): TextInputProps | undefined {
  if (submitBehavior !== 'submit') return;
  return {
    onKeyPress(event) {
      const key = event.nativeEvent as unknown as KeyboardEvent;
      if (key.key !== 'Enter' || key.shiftKey || endsWord(key)) return;
      event.preventDefault();
      onSubmitEditing?.(event as never);
    },
  };
}
