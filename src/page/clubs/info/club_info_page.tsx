import { useState } from 'react';
import { ScrollView, StatusBar, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { NoData } from '#/base/views/no_data';
import { CommonHeaderWidget } from '#/components/common_header';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { DropMenu, type MenuChoice } from '#/components/drop_menu';
import { JoinBar } from '#/features/clubs/join_bar';
import { quit } from '#/features/clubs/membership';
import { openSocialPage } from '#/features/conversations/social_pages';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { type Group, GroupRole } from '#/model/group';
import { ClubHead, headBar } from './club_head';
import { ClubInfoState } from './club_info_state';
import { ClubMembers } from './club_members';
import { ClubFacts, ClubSettings, CornerGuildWidget } from './club_sections';

interface ClubInfoProps {
  /** Lacks its id if a link names none. */
  club: Group;
  /** "LiveRoom" over a room, where the page is a sheet. */
  fromPage: string;
  /** By the host `inviter`. */
  isInvited: boolean;
  inviter: number;
}

/** What a club is, and what it is to the user: outsiders read about it, members find its settings. */
export default function BlindDateBarInfoPage({ club, ...rest }: ClubInfoProps) {
  if (club.gid) return <ClubInfo club={club} {...rest} />;
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="相亲吧" isInSheet={rest.fromPage === 'LiveRoom'} />
      <NoData text="没有加载出来" picture="images/load_failed.png" />
    </View>
  );
}

function ClubInfo({ club, fromPage, isInvited, inviter }: ClubInfoProps) {
  const about = useModel(() => new ClubInfoState(club));
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const isInSheet = fromPage === 'LiveRoom';
  const top = isInSheet ? w(5) : screen.top;
  const openMenu = () => {
    setIsMenuOpen(true);
    maidianApi.upload('blindhome_click_more', 'click');
  };
  return (
    <View style={s.page}>
      {!isInSheet && <StatusBar barStyle="light-content" />}
      <ClubHead about={about} top={top} onMore={openMenu} />
      <View style={s.sheet}>
        <ScrollView contentContainerStyle={s.content}>
          <ClubMembers about={about} />
          {about.isMember && <CornerGuildWidget club={club} />}
          {about.isMember && <ClubSettings about={about} />}
          {about.isMember === false && <ClubFacts club={club} />}
        </ScrollView>
      </View>
      {about.isLoaded && <JoinBar club={club} fromPage={fromPage} inviter={isInvited ? inviter : undefined} />}
      {isMenuOpen && (
        <DropMenu choices={choicesOf(about, isInSheet)} top={headBar(top)} close={() => setIsMenuOpen(false)} />
      )}
    </View>
  );
}

function choicesOf({ club, role }: ClubInfoState, isInSheet: boolean): MenuChoice[] {
  const isOwner = role === GroupRole.owner;
  const edit = () => openSocialPage('/blind_date_bar/create', { source_page: 'edit', corner_info: club });
  const rules = () => {
    const page_url = ConfigUrlTool.serviceUrl(RULES, { close: 1, gid: club.gid });
    return isInSheet ? WebPageDialog.show(page_url) : nav.push('/headless_h5_page', { page_url });
  };
  const choices: (MenuChoice | false)[] = [
    isOwner && { title: '编辑资料', icon: 'pencil-simple-fill', choose: edit },
    { title: '规则说明', icon: 'info-fill', choose: rules },
    !isOwner && { title: '退出吧组', icon: 'sign-out-bold', choose: () => askToQuit(club) },
  ];
  return choices.filter((choice) => !!choice);
}

async function askToQuit(club: Group) {
  maidianApi.upload('blindhome_quitpop', 'click');
  if (!(await showConfirmDialog({ title: '确定退出相亲吧吗？', destructive: true }))) return;
  const answer = await quit(club);
  if (answer.errorCode === 0) maidianApi.upload('quit_blindhome_successful', 'click', { gid: String(club.gid) });
  else toastFailure(answer);
  maidianApi.upload('blindhome_quitpop_agree', 'click');
}

const RULES = '/innerapp-2020/corner/index.html#rule';

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  /** Its round corners lie over the club's picture. */
  sheet: {
    flex: 1,
    marginTop: -18,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    overflow: 'hidden',
    backgroundColor: colors.card,
  },
  content: { paddingTop: 4, paddingBottom: 20 },
});
