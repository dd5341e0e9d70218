import { render, screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { friendAction } from '#/api/friend_action';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { DynamicInfo } from '#/model/moment';
import { UserInfo } from '#/model/user';
import { showAuthorSheet } from './author_sheet';

test('a moment can be reported, though nobody tells what its author is to the reader', async () => {
  vi.spyOn(friendAction, 'doGetRelationLevel').mockResolvedValue(undefined);
  openApp({ '/index': { view: () => null } }, '/index');
  render(<Navigator />);
  showAuthorSheet(new DynamicInfo({ feedId: 5, user: new UserInfo({ id: 7 }) }));
  await screen.findByText('举报');
});
