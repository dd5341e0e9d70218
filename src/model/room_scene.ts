import { int, member, parseMember, record } from '#/base/record';

export enum RoomScene {
  general,
  birthday,
}

export const parseRoomScene = (value: unknown): RoomScene =>
  parseMember(RoomScene, typeof value === 'number' ? Math.trunc(value) : value);

/** What a room shows beside its picture. */
export class ShowFlag extends record({
  roomScene: { ...member(RoomScene), read: parseRoomScene },
  weekStar: int(0),
}) {}
