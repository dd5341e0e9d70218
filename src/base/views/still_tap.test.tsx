import { act, render } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { StillTap } from './still_tap';
import { Tap } from './tap';
import { tapAt } from './test_taps';

test('a second tap that closes a panel pays by nothing that had lain below it', () => {
  vi.useFakeTimers();
  const give = vi.fn();
  function Panel() {
    const [isOpen, setOpen] = useState(true);
    const close = () => void setTimeout(() => setOpen(false), 450); // a slow phone
    return (
      <>
        <Tap aria-label="送礼" onPress={give} />
        {isOpen && <StillTap aria-label="收起" onPress={close} />}
      </>
    );
  }
  for (const elsewhere of [0, 200]) {
    const { unmount } = render(<Panel />);
    for (const [label, after, given] of [
      ['收起', 5000, 0],
      ['送礼', 700, 0],
      ['送礼', 700, 1],
    ] as const) {
      act(() => void vi.advanceTimersByTime(after));
      tapAt(label, { pageX: 200, pageY: label === '收起' ? 500 : 500 - elsewhere });
      expect(give).toHaveBeenCalledTimes(given);
    }
    unmount();
    give.mockClear();
  }
});
