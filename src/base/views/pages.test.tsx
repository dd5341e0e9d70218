import { fireEvent, render } from '@testing-library/react';
import { createRef, useEffect } from 'react';
import { expect, test, vi } from 'vitest';
import { Carousel } from './carousel';
import { Pages, type PagesHandle } from './pages';

const log: string[] = [];

function Page({ name }: { name: string }) {
  useEffect(() => {
    log.push(`+${name}`);
    return () => void log.push(`-${name}`);
  }, [name]);
  return null;
}

test('others may come and go before the page in sight: it stays there, and stays alive', () => {
  const onTurn = vi.fn();
  const onPage = vi.fn();
  const view = createRef<PagesHandle>();
  const pages = (names: string) => (
    <Pages ref={view} fleeting onTurn={onTurn} onPage={onPage}>
      {[...names].map((name) => (
        <Page key={name} name={name} />
      ))}
    </Pages>
  );
  const { rerender } = render(pages('ab'));
  for (const names of ['xyab', 'yabc', 'ac']) rerender(pages(names));
  expect([log, onTurn.mock.calls, onPage.mock.calls]).toEqual([['+a'], [[2], [1], [0]], []]);
});

test('only the page in sight can be reached, also where it is the only one', () => {
  const banners = (names: string) => (
    <Carousel loop>
      {[...names].map((name) => (
        <button key={name} type="button">
          {name}
        </button>
      ))}
    </Carousel>
  );
  const { getAllByRole, rerender } = render(banners('a'));
  const reached = () => getAllByRole('button').map(({ textContent }) => textContent);
  expect(reached()).toEqual(['a']);
  rerender(banners('ab'));
  expect(reached()).toEqual(['a']);
});

test('a finger turns them; what the browser brings into sight by itself does not', async () => {
  vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(300);
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(300);
  const onPage = vi.fn();
  const { container } = render(
    <Pages onPage={onPage}>
      <Page name="a" />
      <Page name="b" />
    </Pages>,
  );
  const scroller = container.firstElementChild?.firstElementChild as HTMLElement;
  const scroll = () => {
    scroller.scrollLeft = 300;
    fireEvent.scroll(scroller);
    return [scroller.scrollLeft, onPage.mock.calls.length];
  };
  expect(scroll()).toEqual([0, 0]);
  fireEvent.wheel(scroller);
  await new Promise((done) => setTimeout(done, 50)); // scrolling is told at most once a frame
  expect(scroll()).toEqual([300, 1]);
});
