import type { TextInput, TextInputProps } from 'react-native';

/** Tells when a word that was put together from several keys is complete. Phones do that on their own. */
export const onComposed = (_input: TextInput | null, _work: (text: string) => void): (() => void) | undefined =>
  undefined;

/**
 * React Native doesn't tell whether a keyboard is still at the last word. Until then Chinese ones show its syllables in
 * letters, parted by thin spaces or apostrophes.
 */
export const mayBeUnfinished = (text: string) => /[\p{Script=Han}\u2006'][a-z]+$/iu.test(text);

/** Phones do what a field's `submitBehavior` says. */
export const enterKey = (_field: TextInputProps): TextInputProps | undefined => undefined;
