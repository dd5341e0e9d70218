import { userAction } from '#/api/user_action';
import { Controller } from '#/base/controller';
import { int, record } from '#/base/record';
import { getImScreenPageNextType, setImScreenPageNextType } from '#/utils/prefs/chat';
import { offerFirstChargeInMessages } from './first_charge_tip';

/** What goes with the visits to the tab of messages. */
export class SocialPageState extends Controller {
  override onInit() {
    void reportVisit();
    void offerFirstChargeInMessages();
    this.listen('change_social_tab', () => void reportVisit());
    this.listen('first_charge_tip', () => void offerFirstChargeInMessages());
  }
}

/** The server says when it wants to hear of the next one, in seconds. */
async function reportVisit() {
  if (Math.trunc(Date.now() / 1000) < getImScreenPageNextType()) return;
  const next = (await userAction.doEnterMessagesType()).read((data) => Next.fromJson(data));
  if (next) setImScreenPageNextType(next.timestamp);
}

class Next extends record({ timestamp: int(0) }) {}
