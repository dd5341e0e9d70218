import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import type { UserInfo } from '#/model/user';
import { clipboard } from '#/platform/device/clipboard';
import { showToastWidget } from '#/utils/toast/toast_util';
import { UserUidInfoWidget } from './user_uid';

/** The public number of a user. A tap copies it. */
export const CopiedUid = ({ user }: { user: UserInfo }) => (
  <Tap role="button" aria-label="复制暖柚号" hitSlop={12} onPress={() => void copyNumber(user)} style={s.number}>
    <UserUidInfoWidget user={user} />
    <Img src="images/personal_copy.png" width={26} height={15} style={s.clear} />
  </Tap>
);

async function copyNumber({ id, niceNumberData }: UserInfo) {
  const { niceNumber = 0, numberType = 0, useStatus = 0 } = niceNumberData ?? {};
  await clipboard.write(String((numberType > 1 && useStatus && niceNumber) || id));
  showToastWidget('已成功复制到剪贴板');
}

const s = sheet({
  number: { alignSelf: 'flex-start', flexDirection: 'row', alignItems: 'center', gap: 5 },
  clear: { backgroundColor: 'transparent' },
});
