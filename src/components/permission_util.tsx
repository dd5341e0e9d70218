import { Logger } from '#/base/logger';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { PermissionToast } from '#/components/dialog/permission_toast';
import { type Permission, type PermissionStatus, permissions } from '#/platform/device/permissions';
import { dismissKeyToast, showToastWidget } from '#/utils/toast/toast_util';

type Wanted = Exclude<Permission, 'notifications'>;

/** What the app needs a permission for. */
const REASONS: Record<Wanted | 'cameraAndMicrophone', { title: string; content: string }> = {
  microphone: {
    title: '进行通话录音和本地录音',
    content:
      '暖柚需要使用麦克风录制音频，用于帮助您完成音视频信息发布、进行直播、完成搜索（如有）等需要使用该权限的相关功能',
  },
  camera: {
    title: '拍摄照片和录制视频',
    content: '暖柚需要使用拍摄照片和视频，用于帮助您拍摄发布音视频、进行直播等需要使用该权限的相关功能',
  },
  cameraAndMicrophone: {
    title: '读取相机和麦克风权限',
    content:
      '暖柚需要读取您的相机和麦克风权限，用于帮助您拍摄发布音视频、进行直播、完成音视频信息发布等需要使用该权限的相关功能',
  },
  storage: {
    title: '读写设备上的照片及文件权限',
    content: '暖柚需要访问您的相机、相册，主要用于帮助您上传头像、相册和动态等图片、文件、在本地记录崩溃日志信息等功能',
  },
  location: {
    title: '获取定位信息',
    content:
      '暖柚需要通过全球定位系统（GPS）或网络位置信息（例如基站和WLAN）获取您的精准地理位置信息，用于完成安全保障服务及基于地理位置的服务如：附近信息、发布作品坐标定位以及小程序需使用相关位置服务等相关功能',
  },
};

/** Longer than the system's question stays open. */
const UNTIL_ANSWERED = 10_000_000;

/**
 * Each gives whether the user has granted a permission. Those that request it explain why, and after a refusal offer the
 * system's settings.
 */
export const permissionUtil = {
  /** To be seen and heard in a room. */
  checkPublishPermission: () =>
    obtain(['camera', 'microphone'], '开启直播需要在系统设置中开启相机和麦克风权限，请前往系统设置中开启'),
  checkAudioPublishPermission: () => obtain(['microphone'], '上麦需要在系统设置中开启麦克风权限，请前往系统设置中开启'),

  /** `scene` is what the camera is for: 视频通话. */
  checkCameraPermission: (scene: string) => obtain(['camera'], `${scene}需要开启相机权限，请前往系统设置中开启`),
  /** To record a voice. After a request it is false: the user begins anew. */
  async checkRecordPermission(): Promise<boolean> {
    if (await isGranted('microphone')) return true;
    showToastWidget('请先开启麦克风录音权限再发送语音消息', { duration: 3000 });
    await permissionUtil.requestMicroPhonePermission();
    return false;
  },
  requestMicroPhonePermission: () => obtain(['microphone'], '需要开启麦克风录音权限，请前往系统设置中开启'),
  checkStoragePermission: (text: string) => obtain(['storage'], text),
  checkPhotoStoragePermission: () => obtain(['storage'], '保存照片需要存储权限，请前往系统设置中开启'),

  /** Doesn't request it. */
  checkMicroPhonePermission: () => isGranted('microphone'),

  /** Says why the app wants a permission, for as long as the system's question is open, which `request` brings. */
  async explain<T>(reason: keyof typeof REASONS, request: () => Promise<T>): Promise<T> {
    const key = Symbol(reason);
    showToastWidget(<PermissionToast {...REASONS[reason]} />, { key, duration: UNTIL_ANSWERED });
    try {
      return await request();
    } finally {
      dismissKeyToast(key);
    }
  },
};

/** `advice`: what is said after a refusal. */
async function obtain(wanted: readonly Wanted[], advice: string): Promise<boolean> {
  const statuses = await Promise.all(wanted.map(statusOf));
  const open = wanted.filter((_, i) => statuses[i] === 'undetermined' || statuses[i] === 'denied');
  const answers = open.length ? await ask(open) : [];
  const granted = [
    ...wanted.filter((_, i) => statuses[i] === 'granted'),
    ...open.filter((_, i) => answers[i] === 'granted'),
  ];
  const refused = wanted.filter((permission) => !granted.includes(permission));
  if (!refused.length) return true;
  for (const permission of refused) Logger.info(`${permission} permission not granted`);
  if (await leadsToSettings(advice)) await permissions.openSettings();
  return false;
}

async function ask(open: readonly Wanted[]): Promise<PermissionStatus[]> {
  const [first = 'camera', second] = open;
  try {
    return await permissionUtil.explain(second ? 'cameraAndMicrophone' : first, () => permissions.request(...open));
  } catch (error) {
    Logger.error(`asking for ${open} failed with ${error}`);
    return [];
  }
}

async function leadsToSettings(content: string) {
  return !!(await showConfirmDialog({ title: '权限设置提醒', content, confirmText: '前往设置' }));
}

const isGranted = async (permission: Wanted) => (await statusOf(permission)) === 'granted';

/** Undetermined if the phone can't tell: then the system is asked. */
async function statusOf(permission: Wanted): Promise<PermissionStatus> {
  try {
    return await permissions.status(permission);
  } catch (error) {
    Logger.info(`the status of ${permission} failed with ${error}`);
    return 'undetermined';
  }
}
