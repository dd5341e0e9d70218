import { companyAction } from '#/api/company_action';
import { learn } from '#/base/learn';
import { int, record, text } from '#/base/record';
import { untilDone } from '#/control/until_told';
import { readEach } from '#/utils/read_each';
import { ConversationSource } from './conversation_source';
import { ImConversationCallHistory } from './models';

/** The latest video call. */
export class PastCalls extends ConversationSource {
  override onInit() {
    this.listen('call_record_message', () => void untilDone(this, () => this.getCallHistoryConversation()));
  }

  override onLoad() {
    return this.getCallHistoryConversation();
  }

  override onMessagesSkipped() {
    return this.getCallHistoryConversation();
  }

  /** There was one. */
  async getCallHistoryConversation() {
    const coming = Promise.all([
      companyAction.doGetCompanyCallRecord(1, { pageSize: 1, position: 1 }),
      companyAction.doGetCompanyCallHistoryUnread(),
    ]);
    const answers = await learn(this.list, coming, ([calls, missed]) => {
      const [call] = readEach(
        calls.read(({ list }) => list),
        PastCall,
      );
      if (!call) return;
      const { status, statusText, nick, createTime } = call;
      const known = this.list.conversationItemMap.get('call_history_conversation')?.item.unreadMessageCount ?? 0;
      const unread = missed.read((data) => Missed.fromJson(data).total) ?? known;
      const time = Date.parse(createTime.replace(' ', 'T')) || 0;
      this.list.put(new ImConversationCallHistory(unread, time, status, statusText, nick));
    });
    return answers.every(({ errorCode }) => errorCode === 0);
  }
}

/** "create_time" is written 2024-03-02 18:30:00. */
class PastCall extends record({ createTime: text(''), status: int(0), statusText: text(''), nick: text('') }) {}
class Missed extends record({ total: int(0) }) {}
