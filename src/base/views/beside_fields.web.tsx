import { View, type ViewProps } from 'react-native';

/** Browsers take the focus from a field by themselves. */
export const BesideFields = (props: ViewProps) => <View {...props} />;
