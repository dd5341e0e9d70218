/** How much of a web page lies under the keyboard, where the page is to make room. iPhones and browsers do so by themselves. */
export const useKeyboardOverWeb = () => 0;
