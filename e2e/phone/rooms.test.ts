import { giftOf } from '../../sandbox/world/gifts';
import type { RoomKind } from '../../sandbox/world/rooms';
import { lengthenNames, SYSTEMS, type System, test } from './phone';

const CASTLE = 21;
const KINDS: Record<System, RoomKind[]> = {
  android: ['LIVE', 'VOICE', 'ROOMPLAY'],
  ios: ['SEVENFRIEND', 'ANGEL', 'ROOMCHAT'],
};

test.concurrent.for(SYSTEMS)(
  '%s: long names and large numbers can be read in rooms',
  async (system, { take, services: { world }, expect }) => {
    const giver = world.named('苏念')?.id ?? 0; // a new level of the viewer would cover the room
    const gift = giftOf(CASTLE);
    lengthenNames(world, '陈默');
    const phone = take(system, { lab: 'home', as: '陈默' });
    await phone.tap('陈默');
    await phone.see('首页');
    for (const [i, kind] of KINDS[system].entries()) {
      if (i) await phone.tap('离开直播间');
      await phone.miss('聊天内容');
      const [room] = world.rooms.all(kind);
      if (!room || !gift) throw Error(`There is no room of the kind ${kind}, or no such gift`);
      for (const uid of room.seats.values()) world.presents.give(giver, [uid], gift, 9999, true);
      const address = new URLSearchParams({ room_id: room.id, room_type: kind, live_id: room.liveId });
      await phone.openLink(`quelvar://com.tesmar.morva/enter_room?${address}`);
      await phone.see('聊天内容');
      expect(await phone.readFor(6000), kind).toEqual([]);
    }
  },
);
