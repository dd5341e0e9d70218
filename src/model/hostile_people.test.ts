import { expect, test } from 'vitest';
import type { Json } from '#/base/record';
import { AuctionModel } from './auction_record';
import { Group } from './group';
import { RoomInfo } from './room';
import { UserInfo } from './user';

interface Type {
  name: string;
  fromJson(json: unknown): { toJson(): Json } | undefined;
}

const BAD = { id: 66, uid: 66, nick: 5, albums: [5] };

test.each<[Type, Json]>([
  [RoomInfo, { room_id: '7', creator: BAD, link_user: { 1: BAD } }],
  [AuctionModel, { live_id: '7', role: { owner: BAD, v1: BAD, auctioneer: BAD, bidder: [BAD], host_list: [BAD] } }],
  [Group, { gid: 7, owner: BAD }],
  [UserInfo, { id: 7, guard_who: BAD, lover: BAD }],
])('%o still tells what it does of others, also with somebody who can’t be read', (type, json) => {
  const [key = '', value] = Object.entries(json)[0] ?? [];
  expect(type.fromJson(json)?.toJson()).toMatchObject({ [key]: value });
  expect(JSON.stringify(type.fromJson(json)?.toJson())).not.toContain('66');
});
