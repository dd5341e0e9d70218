import { Keyboard, type ViewProps } from 'react-native';
import { StillTap } from '#/base/views/still_tap';

/** Around text fields: a tap beside them puts the keyboard away. */
export const BesideFields = (props: ViewProps) => <StillTap accessible={false} onPress={Keyboard.dismiss} {...props} />;
