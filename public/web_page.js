// For web pages that the app shows in a browser: gives them the channels that a phone's web view would give,
// and lets the app run its scripts. Load it first.
if (window.parent !== window) {
  for (const channel of window.name.split(','))
    if (channel)
      window[channel] = { postMessage: (text) => window.parent.postMessage({ channel, message: String(text) }, '*') };

  window.addEventListener('message', ({ source, data }) => {
    if (source === window.parent && typeof data?.run === 'string') window.eval(data.run);
  });
  // A frame that was touched keeps the keys to itself.
  window.addEventListener('keydown', ({ key, isComposing, defaultPrevented }) => {
    if (key === 'Escape' && !isComposing && !defaultPrevented) window.parent.postMessage({ key }, '*');
  });
  window.parent.postMessage({ opened: window.location.href }, '*');
}
