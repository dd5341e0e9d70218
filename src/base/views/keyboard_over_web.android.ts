// The web view of many phones doesn't know of the keyboard: the focused field would stay below it.
export { useKeyboardHeight as useKeyboardOverWeb } from './keyboard_height';
