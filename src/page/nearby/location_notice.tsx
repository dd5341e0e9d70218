import { View } from 'react-native';
import { Controller, useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { LocationUtil } from '#/features/whom_to_meet/location_util';
import { permissions } from '#/platform/device/permissions';

/** Asks for the location, above the moments from nearby. */
export function LocationNotice() {
  const state = useModel(() => new LocationNoticeController());
  if (state.isClosed) return null;
  return (
    <View style={s.bar}>
      <Tap role="button" aria-label="关闭" onPress={state.handleClickCloseTips} style={s.close}>
        <Icon name="x-bold" size={12} color={colors.faint} />
      </Tap>
      <View style={s.words}>
        <Txt size={14} weight={600} color={colors.ink} lines={1}>
          打开定位，推荐新鲜事
        </Txt>
        <Txt size={12} color={colors.muted} lines={1}>
          为你筛选更加优质的内容
        </Txt>
      </View>
      <JhButton text="去开启" width={60} onPressed={() => void state.handleClickOpenMessageNotice()} size="small" />
    </View>
  );
}

class LocationNoticeController extends Controller {
  isClosed = true;

  override onInit() {
    void this.#check();
    this.listen('app_lifecycle_resumed', () => !this.isClosed && void this.#check()); // back from the settings
  }

  readonly handleClickCloseTips = () => {
    this.isClosed = true;
    this.update();
  };

  async handleClickOpenMessageNotice() {
    await LocationUtil.updateLocation(true);
    if (await LocationUtil.getUserLocationPermission()) this.handleClickCloseTips();
    else await permissions.openSettings();
  }

  async #check() {
    this.isClosed = await LocationUtil.getUserLocationPermission();
    this.update();
  }
}

const s = sheet({
  bar: {
    height: 60,
    marginHorizontal: 12,
    marginBottom: 10,
    paddingRight: 14,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.blush,
  },
  close: { width: 40, height: 60, alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1, gap: 2 },
});
