/** A script can't close a window that the user has opened: that one becomes empty. */
export function exitApp() {
  window.close();
  location.replace('about:blank');
}
