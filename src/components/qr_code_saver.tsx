import { Path, Image as Picture, Text } from 'react-native-svg';
import { Logger } from '#/base/logger';
import { dealWithImage } from '#/base/picture_address';
import { int, record, text } from '#/base/record';
import { colors } from '#/base/theme';
import type { Pencil } from '#/components/drawing_board';
import { Dadavav } from '#/model/dadavav';
import { saveToAlbum } from '#/platform/media/album';
import { embedded } from '#/platform/media/embedded';
import { showToastWidget } from '#/utils/toast/toast_util';
import { permissionUtil } from './permission_util';
import { qrOutline } from './qr_code';

/** What a web page tells of a contact in WeChat's app for firms. The pictures are addresses. */
export class WechatWork extends record({
  background: text(''),
  qrcode: text(''),
  title: text(''),
  name: text(''),
}) {}

/** What a web page tells of an invitation. `link` is what its QR code says. */
export class Invitation extends record({
  link: text(''),
  background: text(''),
  shareThumbnail: text(''),
  /** 0 a chat, others the moments. */
  wxType: int(0),
}) {}

/** Pictures with a QR code, for others. */
export const QrCodeSaver = {
  /** Invites people in the user's name. */
  async buildShareScreenShot(pencil: Pencil, invitation: Invitation): Promise<string> {
    const { nick, portrait } = Dadavav.instance.currentLogonUser ?? {};
    const [background, avatar] = await Promise.all([
      embedded(invitation.background),
      embedded(dealWithImage(portrait, { width: 64 })),
    ]);
    const code = qrOutline(invitation.link, 100);
    const content = (
      <>
        <Picture href={background} width={375} height={667} preserveAspectRatio="none" />
        <Picture href={avatar} x={27.5} y={518} width={48} height={48} preserveAspectRatio="xMidYMid slice" />
        <Text x={85.5} y={538} fontSize={16} fontWeight={600} fill={colors.ink}>
          {nick}
        </Text>
        <Text x={85.5} y={558} fontSize={12} fill={colors.muted}>
          邀请你加入同城暖柚相亲
        </Text>
        <Path d={code} transform="translate(237.5 528.5)" fill={colors.ink} />
      </>
    );
    return pencil.draw({ width: 375, height: 667, content });
  },

  async buildWechatWorkScreenShot(pencil: Pencil, { title, name, ...addresses }: WechatWork): Promise<string> {
    const [background, code] = await Promise.all([embedded(addresses.background), embedded(addresses.qrcode)]);
    const content = (
      <>
        <Picture href={background} width={300} height={443} preserveAspectRatio="xMidYMid slice" />
        <Text x={150} y={74} fontSize={26.1} textAnchor="middle" fill={colors.white}>
          {title}
        </Text>
        <Picture href={code} x={74.75} y={105} width={150.5} height={149} preserveAspectRatio="xMidYMid slice" />
        <Text x={150} y={314} fontSize={18} textAnchor="middle" fill={colors.white}>
          {name}
        </Text>
      </>
    );
    return pencil.draw({ width: 300, height: 443, content });
  },

  /** Saves a picture to the album and tells the user whether that worked. */
  async saveQrCodeImage(path: string) {
    if (!(await permissionUtil.checkPhotoStoragePermission())) return;
    try {
      await saveToAlbum(path);
      showToastWidget('图片保存成功');
    } catch (error) {
      Logger.error(`saving a picture failed with ${error}`);
      showToastWidget('图片保存失败');
    }
  },
};
