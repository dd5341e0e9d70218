// For web pages that the app shows in a browser: gives them the channels that a phone's web view would give,
// and lets the app run its scripts. Load it first.
if (window.parent !== window) {
  // The app is at this server's own address, or at the one whose other names keep web pages apart from it.
  const { origin, ancestorOrigins } = window.location;
  const app = ancestorOrigins?.[0] === origin ? origin : origin.replace(/\/\/(web\.localhost|127\.0\.0\.1)\b/, '//localhost');
  const tell = (message) => window.parent.postMessage(message, app);

  for (const channel of window.name.split(','))
    if (channel) window[channel] = { postMessage: (text) => tell({ channel, message: String(text) }) };

  window.addEventListener('message', ({ source, origin, data }) => {
    if (source !== window.parent || origin !== app || typeof data?.run !== 'string') return;
    try {
      window.eval(data.run);
    } catch (error) {
      console.warn(error); // as on a phone: a page need not understand what the app tells it
    }
  });
  // A frame that was touched keeps the keys to itself.
  window.addEventListener('keydown', ({ key, isComposing, defaultPrevented }) => {
    if (key === 'Escape' && !isComposing && !defaultPrevented) tell({ key });
  });
  // On a phone, the app feels the fingers that touch a page.
  const tellFinger = (event) => {
    const { clientX: x, clientY: y, screenX, screenY } = event.changedTouches?.[0] ?? event;
    if (event.changedTouches || event.buttons || event.type === 'mouseup') tell({ finger: event.type, x, y, screenX, screenY });
  };
  for (const type of ['touchstart', 'touchmove', 'touchend', 'touchcancel', 'mousedown', 'mousemove', 'mouseup'])
    window.addEventListener(type, tellFinger, { passive: true, capture: true });
  tell({ opened: window.location.href });
}
