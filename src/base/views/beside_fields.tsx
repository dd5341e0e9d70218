import { Keyboard, Pressable, type ViewProps } from 'react-native';

/** Around text fields: a tap beside them puts the keyboard away. */
export const BesideFields = (props: ViewProps) => (
  <Pressable accessible={false} onPress={Keyboard.dismiss} {...props} />
);
