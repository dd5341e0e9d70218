import type { Server } from '../server';
import type { World } from '../world/world';
import { activityAnswers } from './activity_action';
import { analyticsAnswers } from './analytics';
import { answerRequests } from './answers';
import { auctionAnswers } from './auction_action';
import { blackAnswers } from './black_action';
import { blindAnswers } from './blind_action';
import { blindBarAnswers } from './blind_bar_action';
import { certificationAnswers } from './certification_action';
import { chatMakeFriendsAnswers } from './chat_make_friends_action';
import { chatRoomAnswers } from './chat_room_action';
import { companyAnswers } from './company_action';
import { cornerAnswers } from './corner_action';
import { datingAnswers } from './dating_action';
import { dorvZtAnswers } from './dorv_zt_action';
import { dynamicAnswers } from './dynamic_action';
import { faceDetectionAnswers } from './face_detection_action';
import { friendAnswers } from './friend_action';
import { giftAnswers } from './gift_action';
import { groupAnswers } from './group_action';
import { guideAnswers } from './guide_action';
import { imAnswers } from './im_action';
import { intimacyAnswers } from './intimacy_action';
import { ktvAnswers } from './ktv_action';
import { liveRoomRequestMusicAnswers } from './live_room_request_music_action';
import { loginAnswers } from './login_action';
import { matchAnswers } from './match_action';
import { medalAnswers } from './medal_action';
import { nearbyAnswers } from './nearby_action';
import { newUserGuideAnswers } from './new_user_guide';
import { nobleAnswers } from './noble_action';
import { payAnswers } from './pay_action';
import { privateVipAnswers } from './private_vip_action';
import { recommendAnswers } from './recommend_action';
import { roomAnswers } from './room_action';
import { taskAnswers } from './task_center_action';
import { serveFiles, uploadAnswers } from './upload_action';
import { userAnswers } from './user_action';
import { vipAnswers } from './vip_action';

/** Answers the app's requests. A family of requests adds its table here. */
export function attachApi(server: Server, world: World) {
  answerRequests(
    server,
    world,
    analyticsAnswers,
    auctionAnswers,
    certificationAnswers,
    chatMakeFriendsAnswers,
    chatRoomAnswers,
    blackAnswers,
    blindAnswers,
    blindBarAnswers,
    companyAnswers,
    cornerAnswers,
    datingAnswers,
    dorvZtAnswers,
    dynamicAnswers,
    faceDetectionAnswers,
    friendAnswers,
    giftAnswers,
    groupAnswers,
    guideAnswers,
    imAnswers,
    ktvAnswers,
    liveRoomRequestMusicAnswers,
    loginAnswers,
    matchAnswers,
    nearbyAnswers,
    nobleAnswers,
    payAnswers,
    privateVipAnswers,
    intimacyAnswers,
    medalAnswers,
    newUserGuideAnswers,
    recommendAnswers,
    taskAnswers,
    ...activityAnswers,
    ...roomAnswers,
    uploadAnswers,
    ...userAnswers,
    vipAnswers,
  );
  serveFiles(server, world.files);
}
