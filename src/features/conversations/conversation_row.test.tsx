import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { UserInfo } from '#/model/user';
import { ImConversationItemController } from './conversation_item';
import { ConversationRow } from './conversation_row';
import { MessageBannerController } from './message_banners';
import { ImConversationPrivate, ImConversationRecommendUser } from './models';
import { privateLook } from './private_look';
import { RecommendedRow } from './recommended_row';

test('a tap opens no chat that the news of somebody else has just brought under the finger', () => {
  vi.useFakeTimers();
  const open = vi.fn();
  const row = new ImConversationItemController(new ImConversationPrivate(new UserInfo({ id: 7, nick: '生人' })));
  const rowAt = (place: number) => <ConversationRow row={row} place={place} look={{ ...privateLook, open } as never} />;
  const { rerender } = render(rowAt(0));
  const openedAfter = (ms: number) => {
    vi.advanceTimersByTime(ms);
    fireEvent.click(screen.getByRole('button'));
    return open.mock.calls.length;
  };
  expect(openedAfter(0)).toBe(1);
  rerender(rowAt(1));
  expect([openedAfter(350), openedAfter(1000)]).toEqual([1, 2]);
});

test('whoever taps on a conversation calls nobody who has just been recommended or moved to its place', async () => {
  vi.useFakeTimers();
  const banners = registry.put(new MessageBannerController());
  const banner = vi.spyOn(banners, 'banner', 'get').mockReturnValue('vip');
  render(<RecommendedRow item={new ImConversationRecommendUser([new UserInfo({ id: 7, nick: '生人' })])} />);
  const isCovered = () => !!document.querySelector('[aria-hidden="true"]:empty');
  expect([!!screen.getByText('打电话'), isCovered()]).toEqual([true, true]);
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(isCovered()).toBe(false);
  banner.mockReturnValue(undefined); // he has closed it
  banners.update();
  await act(() => vi.advanceTimersByTimeAsync(50));
  expect(isCovered()).toBe(true);
});
