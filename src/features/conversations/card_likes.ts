import { blindAction } from '#/api/blind_action';
import { learn } from '#/base/learn';
import { int, record, text } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ConversationSource } from './conversation_source';
import { ImConversationBlind } from './models';

/** Who likes the user's marriage card. Where the home page has a tab for the cards, it isn't told here. */
export class MarriageCorner extends ConversationSource {
  override onInit() {
    this.listen('fetch-all-badge-count', () => void this.onLoad());
    this.listen('home_config_told', () => void this.onLoad()); // with a slow server, it tells only now where the row stands
  }

  override async onLoad() {
    if (isElsewhere()) return this.list.handleRemoveConversationFromList('blind_like_me_conversation');
    const { errorCode } = await learn(this.list, blindAction.getBlindSlideNum(), (answer) => {
      const likes = answer.read((data) => CardLikes.fromJson(data));
      if (!likes || isElsewhere()) return;
      this.list.put(new ImConversationBlind(likes.newBelikedNum, likes.newBelikedTime * 1000, likes.imDesc));
    });
    return errorCode === 0;
  }
}

const isElsewhere = () => DorvZTConfigManager.instance.indexBlindDateEnable;

/** The time is in seconds. */
class CardLikes extends record({ newBelikedNum: int(0), newBelikedTime: int(0), imDesc: text() }) {}
