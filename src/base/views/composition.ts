import type { TextInput } from 'react-native';

/** Tells when a word that was put together from several keys is complete. Phones do that on their own. */
export const onComposed = (_input: TextInput | null, _work: (text: string) => void): (() => void) | undefined =>
  undefined;
