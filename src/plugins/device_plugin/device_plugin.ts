import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/device');
const onAndroid = async (method: string) => hostPlatform() === 'android' && channel.invoke<boolean>(method);

// Prevents and allows screenshots and recordings of the app. False if that isn't possible.
export const guardScreen = () => onAndroid('guardCaptureScreen');
export const unguardScreen = () => onAndroid('unGuardCaptureScreen');
