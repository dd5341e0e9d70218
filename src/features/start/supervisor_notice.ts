import { sources } from '#/api/fetcher';
import { maidianApi } from '#/api/maidian';
import { showSupervisorOperateAlert } from '#/components/dialog/supervisor_operate_alert';
import type { SystemMessageCtrl } from '#/control/message/messages';
import { followLink } from '#/features/links/follow';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { type DeltaData, spans } from '#/model/rich_text';
import type { QuestionLook } from '#/utils/dialog_util';

const TITLES: Record<string, string> = { warn: '警告', prohibit: '封禁', forbidden_words: '禁言' };
/** Milliseconds for the room of a banned host to close and show its end page. */
const UNTIL_ROOM_ENDED = 3000;

interface Notice {
  title?: string;
  text: string | readonly DeltaData[];
  /** Opened by "阅读详情"; empty without that button. */
  link: string;
  /** The user's part, for the statistics. */
  as?: 'matchmaker' | 'guest';
}

/** Supervisors have warned, muted or banned the user. */
export function onSupervisorOperate({ extra }: Pick<SystemMessageCtrl, 'extra'>) {
  if (!extra) return;
  const told = decodeExtraJson(extra);
  const kind = String(told.op_type ?? '');
  const text = told.rich_content == null ? String(told.op_msg ?? '') : richOf(told.rich_content);
  const notice = {
    title: String(told.title || TITLES[kind] || '') || undefined,
    text,
    link: isBlank(text) ? '' : String(told.jump_url ?? told.jump_uri ?? ''),
  };
  if (kind === 'prohibit' && isHost()) setTimeout(() => showHouseNotice(notice), UNTIL_ROOM_ENDED);
  else void showHouseNotice(notice);
}

function isHost(): boolean {
  const uid = Dadavav.instance.currentLogonUser?.id;
  return uid !== undefined && sources.latestRoom()?.creatorId === uid;
}

export async function showHouseNotice({ title, text, link, as = 'matchmaker' }: Notice, look?: QuestionLook) {
  const hasMore = !!link.trim();
  const answer = await showSupervisorOperateAlert(
    { title, content: text, hasDetail: hasMore, follow: followLink },
    look,
  );
  if (answer === undefined) return;
  const wantsMore = hasMore && answer;
  maidianApi.upload(`${as}_violation_notice_${wantsMore ? 'moreinfo' : 'confirm'}`, 'click');
  if (wantsMore) followLink(link);
}

const isBlank = (text: Notice['text']) => !(typeof text === 'string' ? text.trim() : text.length);

/** A text that isn't rich is shown as it came. */
function richOf(rich: unknown): Notice['text'] {
  try {
    return spans.read(rich) ?? [];
  } catch {
    return String(rich);
  }
}
