import { Linking } from 'react-native';
import { settings } from '#/config/settings';
import { showConfirmDialog } from './confirm_dialog';

/** For an account that the server has blocked as a risk: offers to call customer service. */
export async function showRiskDialog() {
  const { serviceTelephone } = settings;
  const calls = await showConfirmDialog({
    singleButton: true,
    content: `您的账号风险过高，注册登录失败，如有问题请联系客服 ${serviceTelephone}`,
    confirmText: '拨打客服电话',
  });
  if (calls) await Linking.openURL(`tel://${serviceTelephone}`).catch(() => {}); // a tablet can't call
}
