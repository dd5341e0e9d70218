import { act, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { Group } from '#/model/group';
import { ClubPeople } from './club_people';
import { ConrnerUserOnlineSheet } from './online_sheet';

test('nobody reads that no member is here before the server has told, and the open sheet follows it', async () => {
  const people = new ClubPeople(new Group({}));
  render(<ConrnerUserOnlineSheet people={people} />);
  expect(screen.queryByText('暂无数据')).toBeNull();
  people.onlineUsers = [];
  await act(async () => people.update());
  expect(await screen.findByText('暂无数据')).toBeTruthy();
});
