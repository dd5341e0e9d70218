/*
 * Draws the grid with cards replaced by short texts and compares the whole text, which shows the
 * order of rooms, rows and headings at once. The list is filled by hand and never loads.
 */
import { act, render } from '@testing-library/react';
import { Text } from 'react-native';
import { expect, test, vi } from 'vitest';
import { useModel } from '#/base/controller';
import * as card from '#/features/live_card/live_card';
import { RoomInfo } from '#/model/room';
import { RoomGrid } from './room_grid';
import { type Place, RoomList } from './room_list';

/**
 * One room for each character: 'abc' gives three places with the ids a, b and c.
 */
const places = (ids: string): Place[] => [...ids].map((roomId) => ({ room: new RoomInfo({ roomId }) }));

class Rooms extends RoomList {
  readonly tab = 'live';
  constructor(ids: string) {
    super();
    // `isKnown` lets the grid say that there are no rooms, instead of treating the list as still
    // loading.
    Object.assign(this, { rows: places(ids), isKnown: true, noMore: true });
  }
  /**
   * Replaces the inherited start, so no request or listener changes the rows during a test.
   */
  override onInit() {}
  protected ask = () => new Promise<never>(() => {});
}

// Three rooms make two rows, so `below` gets 0/1 and 1/1. Recommended rooms are numbered from 0
// again and get nothing below them. All lists stay under five rooms, which keeps the end mark out
// of the text.
test.each([
  ['abc', '', 'a0b1[0/1]c2[1/1]'],
  ['abc', 'xyz', 'a0b1[0/1]c2[1/1]为你推荐x0y1z2'],
  ['', 'xy', '没有房间为你推荐x0y1'],
  ['', '', '没有房间'],
])('rooms "%s" and recommended ones "%s" are drawn as %s', async (own, recommended, drawn) => {
  vi.spyOn(card, 'LiveCard').mockImplementation(({ roomInfo, index }) => <Text>{`${roomInfo.roomId}${index}`}</Text>);
  const Grid = () => (
    <RoomGrid
      list={useModel(() => new Rooms(own))}
      listKey="hall"
      recommended={places(recommended)}
      below={(row, last) => <Text>{`[${row}/${last}]`}</Text>}
      nobody="没有房间"
    />
  );
  const { container } = await act(async () => render(<Grid />));
  expect(container.textContent).toBe(drawn);
});
