import { sources } from '#/api/fetcher';
import { get, ownId, post, required, session, sid } from '#/api/request';
import { int, listOf, record } from '#/base/record';
import { Dadavav } from '#/model/dadavav';

/** The rooms in which a card pays for the mic. */
export enum LinkCardType {
  live = 0,
  private = 1,
}

/** Cards that pay for the mic, and cards that push a room. */
export const cardRequests = {
  buyLinkCard: () =>
    post(
      '/api/room/live/buy_link_card',
      { charge_id: 1000, manner: 'weixin' },
      { lc: Dadavav.instance.cv }, // keeps this key's place before what all requests carry
    ),

  doSendLinkCard: (userId: number, liveId: string) =>
    post('/api/room/live/link_card/grant', { sid, uid: required(ownId), live_id: liveId, grant_uid: userId }),

  doGetLinkCard: (linkType: LinkCardType, owner: number) =>
    post('/api/room/live/get_link_card', { sid, session, link_type: linkType, owner }),

  /**
   * How many cards of this type the user holds. `owner`: of the room where they are to count, by default the one entered
   * last. Undefined if the request failed.
   */
  async doGetLinkCardCount(
    linkType: LinkCardType,
    owner = sources.latestRoom()?.creator?.id ?? 0,
  ): Promise<number | undefined> {
    const answer = await cardRequests.doGetLinkCard(linkType, owner);
    return answer.read(
      (data) => HeldCards.fromJson(data).cardList.find((card) => card?.linkType === linkType)?.num ?? 0,
    );
  },

  doGetSendLinkCardNum: () => get('/api/room/live/link_card/num', { sid }),

  getCardList: (liveId: string) => get('/api/room/hot/card/list', { sid, live_id: liveId }),

  useHotCard: (liveId: string, cardId: number) =>
    post('/api/room/hot/card/use', { hot_card_id: cardId, sid, live_id: liveId }),
};

class LinkCard extends record({ num: int(0), linkType: int(0) }) {}
class HeldCards extends record({ cardList: listOf(() => LinkCard) }) {}
