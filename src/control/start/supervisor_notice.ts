import { sources } from '#/api/fetcher';
import { maidianApi } from '#/api/maidian';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { router } from '#/control/links/router';
import type { SystemMessageCtrl } from '#/control/message/messages';
import { spans } from '#/model/rich_text';
import { decodeExtraJson } from '#/utils/common_util';
import { Dadavav } from '#/utils/dadavav';

const TITLES: Record<string, string> = { warn: '警告', prohibit: '封禁', forbidden_words: '禁言' };
/** A host's room ends first, and its last page is there. */
const UNTIL_ROOM_ENDED = 3000;

/** The house's supervisors have warned, muted or banned the user. */
export function onSupervisorOperate({ extra }: SystemMessageCtrl) {
  const { op_type, title, rich_content, op_msg, jump_url, jump_uri } = decodeExtraJson(extra) as Partial<
    Record<string, string>
  >;
  if (!extra) return;
  const notice = {
    title: title || TITLES[op_type ?? ''],
    text: rich_content == null ? (op_msg ?? '') : plain(rich_content),
    link: jump_url ?? jump_uri ?? '',
  };
  if (op_type === 'prohibit' && isHost()) setTimeout(() => show(notice), UNTIL_ROOM_ENDED);
  else void show(notice);
}

function isHost(): boolean {
  const uid = Dadavav.instance.currentLogonUser?.id;
  return uid !== undefined && sources.latestRoom()?.creatorId === uid;
}

async function show({ title, text, link }: { title?: string; text: string; link: string }) {
  const hasMore = !!text.trim() && !!link.trim();
  const buttons = hasMore
    ? { confirmBtnText: '阅读详情', cancelBtnText: '确定' }
    : { confirmBtnText: '确定', confirmDialogType: 'singleBtn' as const };
  const wantsMore = hasMore && (await showConfirmDialog({ title, content: text, ...buttons }));
  maidianApi.upload(`matchmaker_violation_notice_${wantsMore ? 'moreinfo' : 'confirm'}`, 'click');
  if (wantsMore) void router.handlePushUri(link);
}

function plain(rich: string): string {
  return (spans.read(rich) ?? []).map(({ insert }) => insert).join('');
}
