import { render, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blackAction } from '#/api/black_action';
import { registry } from '#/base/controller';
import type { Json } from '#/base/record';
import { Img } from '#/base/views/img';
import { MatchController } from '#/features/match/match_controller';
import { imClient } from '#/platform/im/im_client';
import BlackListPage from './black_list_page';

vi.mock('#/base/views/img', () => ({ Img: vi.fn(() => null) }));

test('whoever blocks a stranger with whom she was matched doesn’t see his face there, either', async () => {
  registry.put(new MatchController()).addUserInMatchList(7, 1, 80);
  const list = [7, 8].map((id) => ({ id, nick: `${id}`, portrait: `${id}.png` }));
  vi.spyOn(blackAction, 'doGetBlackList').mockResolvedValue(new ApiResponse(0, '', { list, has_more: 0 } as Json));
  vi.spyOn(imClient, 'getBlackList').mockResolvedValue({ code: 0, userIds: [] });
  render(<BlackListPage />);
  const shown = () => vi.mocked(Img).mock.calls.map(([{ src, blur }]) => `${src} ${blur ? 'veiled' : 'clear'}`);
  await waitFor(() => expect(shown()).toContain('8.png clear'), { timeout: 5000 });
  expect(shown()).toContain('7.png veiled');
  expect(shown()).not.toContain('7.png clear');
});
