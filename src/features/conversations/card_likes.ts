import { blindAction } from '#/api/blind_action';
import { int, record, text } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ConversationSource } from './conversation_source';
import { ImConversationBlind } from './models';

/** The likes of the user's marriage card. They have no row if the home page has a tab for the cards. */
export class MarriageCorner extends ConversationSource {
  override onInit() {
    this.listen('fetch-all-badge-count', () => void this.onLoad());
    this.listen('home_config_told', () => void this.onLoad()); // it says whether there is a row, and where
  }

  override async onLoad() {
    if (DorvZTConfigManager.instance.indexBlindDateEnable)
      return this.list.handleRemoveConversationFromList('blind_like_me_conversation');
    const answer = await blindAction.getBlindSlideNum();
    const likes = answer.read((data) => CardLikes.fromJson(data));
    if (likes) this.list.put(new ImConversationBlind(likes.newBelikedNum, likes.newBelikedTime * 1000, likes.imDesc));
    return answer.errorCode === 0;
  }
}

/** The time is in seconds. */
class CardLikes extends record({ newBelikedNum: int(0), newBelikedTime: int(0), imDesc: text() }) {}
