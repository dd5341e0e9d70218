import type { GestureResponderEvent } from 'react-native';

/** Whether a finger that moves down scrolls what it touches. */
export function scrollsUnder({ nativeEvent }: GestureResponderEvent): boolean {
  let element = nativeEvent.target as unknown as HTMLElement | null;
  for (; element; element = element.parentElement) {
    const hidden = element.scrollHeight - element.clientHeight;
    if (hidden <= 0) continue;
    const { overflowY, flexDirection } = getComputedStyle(element);
    const above = flexDirection === 'column-reverse' ? hidden + element.scrollTop : element.scrollTop;
    if (overflowY === 'auto' && above > 1) return true;
  }
  return false;
}
