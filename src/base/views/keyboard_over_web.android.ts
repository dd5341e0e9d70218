// Many phones have a web view that doesn't know of the keyboard: the field that somebody writes in stays below it.
export { useKeyboardHeight as useKeyboardOverWeb } from './keyboard_height';
