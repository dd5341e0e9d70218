import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/device');
const onAndroid = async (method: string) => hostPlatform() === 'android' && channel.invoke<boolean>(method);

// Nobody can take pictures of a guarded screen. False where the phone can't do that.
export const guardScreen = () => onAndroid('guardCaptureScreen');
export const unguardScreen = () => onAndroid('unGuardCaptureScreen');
