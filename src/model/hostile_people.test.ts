import { readdirSync } from 'node:fs';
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
const EVIL = 'images/evil.png';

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

/** What lies under these keys is a picture that somebody has sent up. */
const PICTURED = /(^|_)(portrait|avatar|room_pic|host_pic)$/;
/** Of the house, or of the user himself. */
const ofNobodyElse = ['GiftModel', 'WeChatLoginModel', 'AppleLoginModel', 'AuditProfile'];
const isType = (value: unknown): value is Type => typeof value === 'function' && 'fromJson' in value;

test('no record takes a picture of the app, which speaks for the house, for somebody’s portrait', async () => {
  const files = readdirSync(import.meta.dirname).filter((name) => !name.includes('.test.'));
  const modules = await Promise.all(files.map((name) => import(`../model/${name.replace('.ts', '')}.ts`)));
  const types = modules.flatMap((module) => Object.values(module).filter(isType));
  const json = new Proxy(
    {},
    { get: (_, key) => (PICTURED.test(String(key)) ? EVIL : /^u?id$/.test(String(key)) ? 7 : undefined) },
  );
  const shown = types.filter((type) => {
    try {
      return JSON.stringify(type.fromJson(json)?.toJson()).includes('evil');
    } catch {
      return false;
    }
  });
  expect(types.length).toBeGreaterThan(100);
  expect(shown.map(({ name }) => name).filter((name) => !ofNobodyElse.includes(name))).toEqual([]);
});
