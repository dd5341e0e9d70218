import { nav } from '#/base/navigation';
import { endsWord } from '#/base/views/composition.web';

const SPARE = 2;

/**
 * The Escape key and the browser's back button. The button can't be refused: it only tells that it has left an entry
 * of the history. So the app keeps a few entries of its own in front, for the button to use up. They are added when
 * the page is touched, since browsers skip entries that were added without the user.
 */
export function listenToBackKey(back: () => boolean): () => void {
  let at = depth();

  const onTouch = () => {
    while (at < nav.stack.length + SPARE) history.pushState({ depth: ++at }, '');
  };
  const onPop = () => {
    const before = at;
    at = depth();
    if (at < before && !back()) history.go(-at - 1);
  };
  const onKey = (event: KeyboardEvent) => {
    if (event.key !== 'Escape' || endsWord(event)) return;
    event.preventDefault();
    back();
  };

  window.addEventListener('pointerup', onTouch, true);
  window.addEventListener('popstate', onPop);
  window.addEventListener('keydown', onKey, true); // inputs keep their keys to themselves
  return () => {
    window.removeEventListener('pointerup', onTouch, true);
    window.removeEventListener('popstate', onPop);
    window.removeEventListener('keydown', onKey, true);
  };
}

const depth = (): number => history.state?.depth ?? 0;
