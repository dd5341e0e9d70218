export const tick = () => void navigator.vibrate?.(40);
