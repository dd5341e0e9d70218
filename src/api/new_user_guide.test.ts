import { expectRequests } from './expect_requests';
import { LinkCardFrom, newUserGuideAction } from './new_user_guide';

const stay = 'POST /api/room/link/stay?sid=my-session';

expectRequests({
  loggedIn: [
    [() => newUserGuideAction.doPostUserUpperWheat(), stay, { op_type: 'query', op_param: { query_type: 'link' } }],
    [
      () => newUserGuideAction.doPostQueryUserGetLinkCard(),
      stay,
      { op_type: 'query', op_param: { query_type: 'card' } },
    ],
    [
      () => newUserGuideAction.doPostUserGetLinkCard(LinkCardFrom.nextDayLogin),
      stay,
      { op_type: 'receive', op_param: { source_type: 6 } },
    ],
  ],
  loggedOut: [[() => newUserGuideAction.doPostUserUpperWheat(), null]],
});
