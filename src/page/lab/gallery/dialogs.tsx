import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { showCountDownPopAlter, showCountDownToDismissDialog } from '#/components/dialog/count_down_dialogs';
import { showInviteBecomeHost } from '#/components/dialog/invite_become_host';
import { showModalInputDialog } from '#/components/dialog/modal_dialog';
import { PermissionToast } from '#/components/dialog/permission_toast';
import { showSupervisorOperateAlert } from '#/components/dialog/supervisor_operate_alert';
import { spans } from '#/model/rich_text';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Answers } from './kit';

const NOTICE = '本直播间倡导文明交友，请勿发布违法违规、低俗色情、虚假诈骗等内容。请勿私下转账，谨防受骗。'.repeat(12);

const CASES = {
  ConfirmDialog: {
    一句话: () => showConfirmDialog({ title: '确认使用该热推卡？', confirmText: '确认' }),
    标题和内容: () =>
      showConfirmDialog({
        title: '实名认证',
        content: '根据相关法规要求，直播需要实名认证，平台保证信息严格保密。实名认证后，才可以上麦哦',
        confirmText: '立刻认证',
      }),
    无法撤回: () => showConfirmDialog({ title: '删除好友', content: '确定要删除好友吗？', destructive: true }),
    一个按钮: () => showConfirmDialog({ title: '头像通过审核后再尝试申请', singleButton: true }),
    很长的公告: () => showConfirmDialog({ title: '直播间公告', content: NOTICE, singleButton: true }),
    点外面关闭: () => showConfirmDialog({ content: '点外面也能关上', singleButton: true }, { dismissible: true }),
    必须回答: () =>
      showConfirmDialog(
        { content: '返回键也关不上', confirmText: '去上传', cancelText: '稍后上传' },
        { mustAnswer: true },
      ),
    填一行字: () => showModalInputDialog({ title: '下麦', hintText: '请输入下麦原因' }),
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
