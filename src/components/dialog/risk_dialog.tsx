import { Linking } from 'react-native';
import { settings } from '#/config/settings';
import { showConfirmDialog } from './confirm_dialog';

/** Tells somebody whom the server takes for a risk where to turn. */
export async function showRiskDialog() {
  const { serviceTelephone } = settings;
  const calls = await showConfirmDialog({
    confirmDialogType: 'singleBtn',
    content: `您的账号风险过高，注册登录失败，如有问题请联系客服 ${serviceTelephone}`,
    contentStyle: { size: 17, weight: 500, color: '#1e1e1e' },
    confirmBtnText: '拨打客服电话',
    confirmBtnStyle: { size: 17, color: '#007aff' },
  });
  if (calls) await Linking.openURL(`tel://${serviceTelephone}`).catch(() => {}); // a tablet can't call
}
