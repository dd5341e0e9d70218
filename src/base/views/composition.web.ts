import type { TextInput } from 'react-native';

/** Tells when a word that was put together from several keys is complete. */
export function onComposed(input: TextInput | null, work: (text: string) => void) {
  const element = input as unknown as HTMLInputElement | null;
  const end = () => work(element?.value ?? '');
  element?.addEventListener('compositionend', end);
  return () => element?.removeEventListener('compositionend', end);
}

/** Browsers tell it with each event of the field. */
export const mayBeUnfinished = (_text: string) => false;
