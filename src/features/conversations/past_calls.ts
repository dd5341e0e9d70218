/*
 * Keeps the call history row up to date: each load asks for the newest call and the number of
 * missed ones together, and puts a new row in the list. It runs again after a call message or
 * skipped messages.
 */
import { companyAction } from '#/api/company_action';
import { int, record, text } from '#/base/record';
import { readEach } from '#/utils/read_each';
import { ConversationSource } from './conversation_source';
import { ImConversationCallHistory } from './models';

/** The latest video call, and how many the user has missed. */
export class PastCalls extends ConversationSource {
  override onInit() {
    this.listen('call_record_message', () => void this.onLoad());
  }

  override async onLoad() {
    const [calls, missed] = await Promise.all([
      companyAction.doGetCompanyCallRecord(1, { pageSize: 1, position: 1 }),
      companyAction.doGetCompanyCallHistoryUnread(),
    ]);
    const [call] = readEach(
      calls.read(({ list }) => list),
      PastCall,
    );
    // Without any call no row is put.
    if (call) {
      const { status, statusText, nick, createTime } = call;
      const unread = missed.readOr(0, (data) => Missed.fromJson(data).total);
      // '2024-03-02 18:30:00' becomes '2024-03-02T18:30:00', read in the device's time zone; an
      // empty or unreadable time gives 0.
      const time = Date.parse(createTime.replace(' ', 'T')) || 0;
      this.list.put(new ImConversationCallHistory(unread, time, status, statusText, nick));
    }
    // Only the call record decides; a failed count of missed calls just shows as 0.
    return calls.errorCode === 0;
  }

  override onMessagesSkipped() {
    return this.onLoad();
  }
}

/** "create_time" is written 2024-03-02 18:30:00. */
class PastCall extends record({ createTime: text(''), status: int(0), statusText: text(''), nick: text('') }) {}
class Missed extends record({ total: int(0) }) {}
