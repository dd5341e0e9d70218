/** A window that the user opened himself can't be closed: it is left empty. */
export function exitApp() {
  window.close();
  location.replace('about:blank');
}
