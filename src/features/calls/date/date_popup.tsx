import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { LeavingPopup } from '#/features/leaving_together/leaving_popup';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { CompanyDate, DateRequest } from './call_date';

interface DateProps {
  date: CompanyDate;
  request: DateRequest;
}

/** Who would go on a date, and who has agreed. The two answer here, the host watches. */
export const datePopup = (date: CompanyDate, request: DateRequest) => <ConfirmPopup date={date} request={request} />;

function ConfirmPopup({ date, request }: DateProps) {
  const isWoman = Dadavav.instance.currentLogonUser?.gender === Gender.female;
  return (
    <LeavingPopup leaving={date} request={request} title="去viva约会" isForTwo>
      <Txt size={14} color={colors.muted}>
        房间为私密房间，其他观众无法进入
      </Txt>
      {!isWoman && (
        <Txt size={14} color={colors.muted} style={s.price}>
          {`${date.priceWords}${DorvZTConfigManager.instance.companyRoomCostPerMinute}钻石/分钟`}
        </Txt>
      )}
    </LeavingPopup>
  );
}

const s = sheet({ price: { marginTop: 6 } });
