/*
 * Decides whether to tell the user about the certification of portraits, and draws the sheet that
 * does so. `offerCertification` starts with what is known on the device, then asks for the user's
 * own stage, counts the profile and at last fetches people who were certified recently. Each step
 * can end it; after the last one it saves that the sheet was shown and opens it with what was
 * gathered. In the sheet the stage decides whether a tap on a face opens that person, and the
 * button leads on to the certification.
 */
import { View } from 'react-native';
import { loginAction } from '#/api/login_action';
import type { Controller } from '#/base/controller';
import { nav, showSheet, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Words } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { jumpUtil } from '#/components/open_person';
import { RealNameCertTagWidget } from '#/components/tag/user_tags';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import { UserFlag } from '#/model/user_flag';
import {
  countOpenedProfile,
  isShowRealPersonPop,
  profilesOpenedToday,
  saveShowRealPersonPop,
} from '#/utils/prefs/new_user';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Profiles that a user opens on one day before the sheet is shown. */
const MANY = 5;
/** Stages of the user's own certification. `MAY_LOOK` lets the user open the people who are listed in the sheet. */
const [MAY_LOOK, IN_REVIEW, CERTIFIED] = [1, 2, 3];

/** Explains the certification once, on the profile of a certified user. */
export async function offerCertification(page: Controller, user: UserInfo) {
  // Asked first, so that users who have seen the sheet, or for whom it is switched off, cause no
  // request.
  if (!DorvZTConfigManager.instance.fillInfoModel?.isOnOff || !isShowRealPersonPop()) return;
  const answer = await page.whileOpen(loginAction.getLiveAuthStatus());
  // An answer without a stage counts as 0, which passes the check below: such a user sees the
  // sheet but can't open the faces. Undefined means that there was no answer to read.
  const stage = answer?.read(({ reality_stage }) => Number(reality_stage ?? 0));
  if (stage === undefined || stage === IN_REVIEW || stage === CERTIFIED) return;
  // Counts before the look at this person's certification, so profiles of uncertified people count
  // as well. Users in review or already certified have returned above and aren't counted.
  countOpenedProfile();
  // If the count stands at 4 before this profile, it is now 5 and the sheet may be shown, provided
  // this person is certified. If not, the next certified one that day will do.
  if (profilesOpenedToday() < MANY || user.faceInfo?.reality !== 1) return;
  const recent = await page.whileOpen(loginAction.getRealityRecent());
  const others = recent?.read(({ list }) => readEach(list, UserBase));
  // Without people to list nothing is saved, so a later profile can still bring the sheet.
  if (!others?.length) return;
  // Saved when the sheet opens, not when it is closed or used, so dismissing it at once is enough
  // to end the offers.
  saveShowRealPersonPop();
  void showSheet(<NewUserFaceAuthenticationPop {...{ user, stage, others }} />, { full: true, dim: 0.5 });
}

const WORDS = 'TA已通过“真实头像认证”，正在使用认证特权，被系统优先展示';

interface PopProps {
  user: UserInfo;
  /** Of the user's own certification. */
  stage: number;
  /**
   * Holds at least one person, since an empty list ends `offerCertification` before the sheet.
   */
  others: readonly UserBase[];
}

function NewUserFaceAuthenticationPop({ user, stage, others }: PopProps) {
  // The route of the sheet itself. The button passes it to `nav.replace`, so the certification
  // takes the place of the sheet.
  const route = useRoute();
  // The configuration is read anew here and its model may be absent; the empty object keeps the
  // destructuring from throwing.
  const { privateFlagUrl, firstShowUrl, introduceUserUrl } = DorvZTConfigManager.instance.fillInfoModel ?? {};
  const openPerson = ({ uid }: UserBase) => {
    // Stage 0 gets the toast, like any stage other than `MAY_LOOK`.
    if (stage === MAY_LOOK) void jumpUtil.jumpToUserDataPage(uid ?? 0);
    else showToastWidget('完成认证即可查看');
  };
  return (
    <Panel foot={15}>
      <View style={s.head}>
        <Img src={user.portrait} width={80} height={80} radius={40} placeholder="images/avatar_default.png" />
        <View style={s.row}>
          <Txt size={16} weight={600} lines={1} color={colors.ink} style={s.nick}>
            {user.nick}
          </Txt>
          <RealNameCertTagWidget isRealPerson isRealName={!!(user.userFlag & UserFlag.realName)} />
        </View>
        <Words size={12} color={colors.faint}>
          {WORDS}
        </Words>
        <View style={s.row}>
          {[privateFlagUrl, firstShowUrl, introduceUserUrl].map((picture) => (
            <Img key={picture} src={picture} fit="contain" style={s.privilege} />
          ))}
        </View>
        <Txt size={12} color={colors.faint}>
          —— TA们刚通过认证 ——
        </Txt>
      </View>
      <Strip style={s.others} contentContainerStyle={s.faces}>
        {others.map((other) => (
          <Tap key={other.uid} guard role="button" aria-label={other.nick} onPress={() => openPerson(other)}>
            <Img src={other.portrait} width={48} height={48} radius={24} placeholder="images/avatar_default.png" />
          </Tap>
        ))}
      </Strip>
      <JhButton
        guard
        text="我要认证"
        onPressed={() => void nav.replace(route, '/personal/authentication')}
        width={260}
        style={s.button}
      />
    </Panel>
  );
}

/**
 * `others` is as high as the faces in it, 48, and `flexGrow: 0` keeps the scrolling strip from
 * taking up more height.
 */
const s = sheet({
  head: { alignItems: 'center', gap: 14, paddingTop: 28, paddingHorizontal: 8 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  nick: { flexShrink: 1 },
  privilege: { width: 109, height: 51, backgroundColor: 'transparent' },
  others: { height: 48, marginVertical: 20, flexGrow: 0 },
  faces: { gap: 16, paddingHorizontal: 20 },
  button: { alignSelf: 'center' },
});
