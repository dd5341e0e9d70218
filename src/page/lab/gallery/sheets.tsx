import { View } from 'react-native';
import { emiter } from '#/base/events';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { showChooseContentPage, showNewChooseContentPage } from '#/components/dialog/choose_content_page';
import { CommonActivityDialogUtils } from '#/components/dialog/common_activity_dialog';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { showPictureDialog } from '#/components/dialog/picture_dialog';
import { showPopAdPage, showPopPageView } from '#/components/dialog/picture_pops';
import { showStrangerSocialBlockingDialog } from '#/components/dialog/stranger_social_blocking_dialog';
import { TopSheet } from '#/components/dialog/top_sheet';
import { NoNetworkPage } from '#/components/no_network_page';
import { settings } from '#/config/settings';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Answers } from './kit';

const activity = {
  imageUrl: `${settings.server}/sandbox/scene/3`,
  openLink: (link: string) => showToastWidget(link),
};

export default function Sheets() {
  return (
    <Answers
      cases={{
        底部面板: {
          禁言时长: () =>
            showBottomPop({
              title: '禁言',
              tips: '将禁止此用户在相亲吧内发言',
              items: ['10分钟', '1小时', '12小时', '1天'].map((title) => ({ title })),
            }),
          选完再问: () =>
            showBottomPop({
              tips: '动态',
              items: [
                { title: '举报', callback: () => void showConfirmDialog({ title: '确定举报该动态吗？' }) },
                { title: '不感兴趣' },
              ],
              popAfterTap: true,
            }),
          选一项: () => showChooseContentPage(['编辑', '删除']),
          婚姻状况: () =>
            showNewChooseContentPage({ title: '婚姻状况', items: ['未婚', '已婚', '离异'], selected: '未婚' }),
        },
        图片弹窗: {
          首充: showPopAdPage,
          活动: () => showPopPageView({ ...activity, jumpUrl: 'quelvar://activity' }),
          推送的活动: () => CommonActivityDialogUtils.showCommonActivityDialog({ ...activity, jumpUri: '' }),
          语音消息: () =>
            showPictureDialog({
              imageAsset: 'images/add_friend_voice_bg.png',
              imageWidth: 320,
              title: '添加密友才能发送语音消息',
              btnText: '加密友',
            }),
          视频通话: () =>
            showPictureDialog({
              imageAsset: 'images/add_friend_video.png',
              imageWidth: 140,
              title: '需要与对方成为好友(互相关注)，才能与对方进行视频通话',
              btnText: '关注她',
              btnSubText: '并邀请她回关',
            }),
          完善资料: () => showStrangerSocialBlockingDialog(900, '完善资料后才能和更多的人互动哦'),
          知道了: () => showStrangerSocialBlockingDialog(902, '操作太频繁了，请稍后再试'),
        },
        顶部面板: {
          任务: () => TopSheet.show(<Tasks />),
          透明: () =>
            TopSheet.show(<Tasks />, {
              backgroundColor: 'transparent',
              showDragWrap: false,
              showPopup: false,
              useSafeArea: false,
            }),
          没有网络: () => nav.pushView(<NoNetworkPage />),
        },
      }}
    />
  );
}

function Tasks() {
  return (
    <View style={s.tasks}>
      <Txt size={18} weight={600}>
        今日任务
      </Txt>
      <Txt size={14} onPress={() => emiter.emit('reward_pop_sheet')}>
        收起
      </Txt>
    </View>
  );
}

const s = sheet({ tasks: { height: 420, padding: 20, gap: 20, backgroundColor: colors.card } });
