import { colors } from '#/base/theme';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { showConfirmToast } from '#/components/dialog/confirm_toast';
import { showCountDownPopAlter, showCountDownToDismissDialog } from '#/components/dialog/count_down_dialogs';
import { showInviteBecomeHost } from '#/components/dialog/invite_become_host';
import { showModalDialog, showModalInputDialog, showModalRichDialog } from '#/components/dialog/modal_dialog';
import { PermissionToast } from '#/components/dialog/permission_toast';
import { showPopAlter } from '#/components/dialog/pop_alter';
import { showSupervisorOperateAlert } from '#/components/dialog/supervisor_operate_alert';
import { spans } from '#/model/rich_text';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Answers } from './kit';

const NOTICE = '本直播间倡导文明交友，请勿发布违法违规、低俗色情、虚假诈骗等内容。请勿私下转账，谨防受骗。'.repeat(12);

const CASES = {
  PopAlter: {
    两个按钮: () =>
      showPopAlter({ content: '您有未提交的内容是否放弃修改', buttonList: [{ title: '放弃' }, { title: '继续编辑' }] }),
    标题和内容: () =>
      showPopAlter({
        title: '确定要关闭点歌模式么',
        content: '关闭点歌模式，将回到七人游戏模式，七人游戏模式礼物将另外结算，是否确认？',
        buttonList: [{ title: '取消' }, { title: '确定', textStyle: { color: colors.accent } }],
      }),
    只有标题: () => showPopAlter({ title: '确认使用该热推卡？', buttonList: [{ title: '取消' }, { title: '确认' }] }),
    三个按钮: () =>
      showPopAlter({
        content: '性别确定后将无法修改，请慎重选择',
        buttonList: ['男', '女', '取消'].map((title) => ({ title })),
      }),
    没有按钮: () => showPopAlter({ title: '规则说明', content: '每天首次打招呼可得奖励', buttonList: [] }),
    很长的公告: () => showPopAlter({ title: '直播间公告', content: NOTICE, buttonList: [{ title: '确认' }] }),
    点外面关闭: () =>
      showPopAlter({ content: '点外面也能关上', buttonList: [{ title: '知道了' }], isDismissible: true }),
  },
  ConfirmDialog: {
    两个按钮: () =>
      showConfirmDialog({
        title: '实名认证',
        content: '根据相关法规要求，直播需要实名认证，平台保证信息严格保密。实名认证后，才可以上麦哦',
        confirmBtnText: '立刻认证',
      }),
    一个按钮: () =>
      showConfirmDialog({
        title: '闭麦提示',
        content: '您已长时间闭麦，请打开麦克风和大家聊聊吧',
        confirmDialogType: 'singleBtn',
        confirmBtnText: '我知道了',
      }),
    必须回答: () =>
      showConfirmDialog(
        { content: '返回键也关不上', confirmBtnText: '去上传', cancelBtnText: '稍后上传' },
        { mustAnswer: true },
      ),
  },
  ModalDialog: {
    提问: () => showModalDialog({ title: '确认退出当前账户吗？' }),
    一个按钮: () => showModalDialog({ title: '头像通过审核后再尝试申请', singleButton: true }),
    填一行字: () => showModalInputDialog({ title: '下麦', hintText: '请输入下麦原因' }),
    彩色文字: () =>
      showModalRichDialog([
        { text: '确定将嘉宾 小暖 的性别修改为 男性 吗？' },
        { text: '如果恶意修改用户性别，一经查实，将会面临最高被下权限的处罚！', color: colors.danger },
      ]),
  },
  督导通知: {
    一个按钮: () => showSupervisorOperateAlert({ title: '下麦', content: '你的着装不符合直播规范，已被请下麦。' }),
    富文本和详情: () =>
      showSupervisorOperateAlert({
        title: '警告',
        content:
          spans.read([
            { insert: '你的直播间因为' },
            { insert: '引导私下转账', attributes: { type: 'text', fontColor: '#FC2C54', fontWeight: 1, fontSize: 16 } },
            { insert: '被警告一次，再次违规将会被封禁。' },
          ]) ?? [],
        hasDetail: true,
      }),
  },
  其他: {
    ConfirmToast: () => showConfirmToast({ title: '确定要删除该动态吗', cancelText: '取消', confirmText: '确认' }),
    申请成为红娘: showInviteBecomeHost,
    权限说明: () =>
      showToastWidget(
        <PermissionToast
          title="“同城暖柚”想访问您的相机和麦克风"
          content="用于视频相亲、语音聊天、拍摄头像和动态等功能。不授权不影响使用其他功能，您也可以随时在系统设置中更改。"
        />,
      ),
    闭麦倒计时: () =>
      showCountDownPopAlter({
        content: '您已闭麦较长时间，即将自动下麦',
        confirmBtnCallback: (dialog) => dialog.close('下麦了'),
      }),
    在线确认: () =>
      showCountDownToDismissDialog({ content: '您还在吗？', countDownSeconds: 15, startTimeMs: Date.now() }),
  },
};

export default function Dialogs() {
  return <Answers cases={CASES} />;
}
