import { View } from 'react-native';
import { companyAction } from '#/api/company_action';
import { toastNoAnswer } from '#/api/request';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { CommonHeaderWidget } from '#/components/common_header';
import { jumpUtil } from '#/components/open_person';
import { RowsView } from '#/components/rows_view';
import { When } from '#/components/when';
import { PagedRows } from '#/control/paged_rows';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { CallSource, calling, videoCall } from '#/features/calls/video_call';
import { CallHistoryModel } from '#/model/call_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { readEach } from '#/utils/read_each';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { getSendTime, getTime } from '#/utils/time_util';

/** The user's video calls so far. A tap calls the same person again. */
export default function CallHistoryPage() {
  const list = useModel(() => new CallHistory());
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="通话记录" />
      <RowsView
        list={list}
        picture="images/qv_place_hold.png"
        nobody="还没有通话记录"
        hint="还没有通话记录哦，快去小屋约会吧"
        row={(call) => <PastCall call={call} />}
      />
    </View>
  );
}

interface Place {
  page: number;
  tag?: string;
}

class CallHistory extends PagedRows<CallHistoryModel, Place> {
  protected override idOf({ uid, createTime }: CallHistoryModel) {
    return `${uid} ${createTime}`;
  }

  protected async load({ page, tag }: Place = { page: 1 }) {
    const answer = await companyAction.doGetCompanyCallRecord(page, { pageTag: tag });
    return (
      answer.read(({ list, hasmore, page_tag }) => ({
        items: readEach(list, CallHistoryModel),
        next: hasmore === 1 ? { page: page + 1, tag: page_tag == null ? undefined : String(page_tag) } : undefined,
      })) ?? answer
    );
  }
}

/** The status of a call that was answered. */
const TALKED = 4;

function PastCall({ call }: { call: CallHistoryModel }) {
  const { uid, nick = '', portrait, status, statusText, duration = '', money = '', createTime = '' } = call;
  const time = Date.parse(createTime.replace(' ', 'T'));
  const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  const earned = money && !isMan ? `（总收益${money}元）` : '';
  const callAgain = async () => {
    const user = await ShowProgressHud.during(UserCacheManager.instance.loadUserInfo(uid, { source: 'company_room' }));
    if (user) await videoCall(user, CallSource.history);
    else toastNoAnswer();
  };
  return (
    <Tap guard aria-label={`再次呼叫${nick}`} onPress={() => void callAgain()} style={s.row}>
      <Tap
        guard
        aria-label={nick}
        onPress={() => uid && jumpUtil.jumpToUserDataPage(uid, { fromPage: 'call_records' })}
      >
        <Img src={portrait} width={48} height={48} radius={24} placeholder="images/avatar_default.png" />
      </Tap>
      <View style={s.about}>
        <Txt size={16} weight={500} color={colors.ink} lines={1}>
          {nick}
        </Txt>
        <Txt size={14} color={status === TALKED ? colors.faint : colors.accent} lines={1}>
          {status === TALKED ? `通话时长${duration}${earned}` : statusText}
        </Txt>
      </View>
      {!!time && (
        <ActWords act={calling} to={uid} color={colors.accent} style={s.time}>
          <Txt size={12} color={colors.faint}>
            <When tell={() => getSendTime(time, true)} />
          </Txt>
          <Txt size={12} color={colors.faint}>
            {getTime(time)}
          </Txt>
        </ActWords>
      )}
    </Tap>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  row: { padding: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  about: { flex: 1, gap: 6 },
  time: { flexDirection: 'column', alignItems: 'flex-end', gap: 6 },
});
