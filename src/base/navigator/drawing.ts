import type { ViewStyle } from 'react-native';

/** A covered page is moved away: what lies outside the glass isn't drawn, and scroll views keep their place. */
export const outOfSight: ViewStyle = { transform: [{ translateX: 100_000 }] };

/** A view that slides. */
export const moving: ViewStyle = {};
