import { expect, test, vi } from 'vitest';
import * as navigation from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { WebPageDialog } from './web_page_dialog';

test('a page learns which version of the app shows it', async () => {
  Dadavav.instance.projectVersion = '3.1.0';
  const push = vi.spyOn(navigation.nav, 'push').mockResolvedValue(undefined as never);
  await WebPageDialog.show('http://localhost/game', { title: '游戏' });
  expect(push.mock.lastCall?.[1]).toEqual(
    expect.objectContaining({ webUrl: expect.stringMatching(/[?&]version=3\.1\.0(&|$)/) }),
  );
});
