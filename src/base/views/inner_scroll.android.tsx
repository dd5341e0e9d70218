import { requireNativeComponent, type ViewProps } from 'react-native';

/** modules/phone: Android gives pages every finger that moves their way. */
export const InnerScroll = requireNativeComponent<ViewProps>('MorvaInnerScroll');
