/*
 * Pins down which method, address and body the marriage card requests produce for a logged-in
 * user. Each row pairs a call with the request it must make; null stands where the action answers
 * null and posts nothing, as for offset -1 or id 0.
 */
import { blindAction } from './blind_action';
import { expectRequests, me } from './expect_requests';

const feed = '/api/user/feed';

// Empty texts for ages and area leave both keys out of the body, while offset 0 and key level 0
// stay in. Publishing puts the uid into the query and merges `update_slide_num` into the card.
expectRequests({
  loggedIn: [
    [
      () => blindAction.getBlindDateCornerList(20, 1, '25-30', '330000'),
      `POST ${feed}/blind_date_corner`,
      { offset: 20, size: 20, key_level: 1, screen_locations: '330000', screen_ages: '25-30' },
    ],
    [
      () => blindAction.getBlindDateCornerList(0, 0, '', ''),
      `POST ${feed}/blind_date_corner`,
      { offset: 0, size: 20, key_level: 0 },
    ],
    [() => blindAction.getBlindDateCornerList(-1, 0, '', ''), null],
    [() => blindAction.getBlindSlideNum(), `POST ${feed}/blind_slide_num`],
    [() => blindAction.getBlindSlideCard(2, 7), `POST ${feed}/blind_slide_card`, { be_slide_type: 2, be_slide_uid: 7 }],
    [() => blindAction.getBlindSlideBelikedList(20), `POST ${feed}/blind_slide_beliked_list`, { offset: 20, size: 20 }],
    [() => blindAction.getBlindSlideBelikedList(-1), null],
    [() => blindAction.getMyBlindDateCardDetailInfo(7), `GET ${feed}/get_blind_date_card_detail?uid=7`],
    [() => blindAction.getMyBlindDateCardDetailInfo(0), null],
    [
      () => blindAction.publishBlindMessage(me.id, { height: 170 }, true),
      `POST ${feed}/create_blind_date_card?uid=${me.id}`,
      { height: 170, update_slide_num: true },
    ],
    [() => blindAction.deleteBlindDateCard(5), `GET ${feed}/delete_blind_date_card?id=5`],
    [() => blindAction.deleteBlindDateCard(0), null],
  ],
});
