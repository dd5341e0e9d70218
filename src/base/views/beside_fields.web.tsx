import { View, type ViewProps } from 'react-native';

/** A browser takes the focus from a field by itself, and would tell of taps on the field, too. */
export const BesideFields = (props: ViewProps) => <View {...props} />;
