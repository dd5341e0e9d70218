/*
 * Checks which place offerMoment sends along when the profile and the phone name different cities.
 * The sheet is replaced by one that chooses the photos it is given, so publishing goes ahead
 * without a tap.
 */
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ztAction } from '#/api/dorv_zt_action';
import { dynamicAction } from '#/api/dynamic_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { DorvLocation } from '#/plugins/dorv_location/dorv_location';
import * as sheet from './moment_sync_sheet';
import { offerMoment } from './offer_moment';

test('new photos are posted with the place in the profile, not with that of the phone', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, location: '浙江·杭州市' });
  vi.spyOn(DorvLocation, 'hasLocationPermission').mockResolvedValue(true);
  vi.spyOn(DorvLocation, 'updateLocation').mockResolvedValue({ city: '宁波市' } as never);
  vi.spyOn(ztAction, 'doGetDynConfigByKey').mockResolvedValue(new ApiResponse(-1));
  vi.spyOn(sheet, 'showMomentSync').mockImplementation(async (photos) => photos);
  const publish = vi.spyOn(dynamicAction, 'doPublish').mockResolvedValue(new ApiResponse(0));
  // offerMoment doesn't wait for publish, but publish reaches doPublish before its first await, so
  // the call is already recorded here.
  await offerMoment(['a.png']);
  // Comparing the whole list also proves that there was one call.
  expect(publish.mock.calls.map(([, location]) => location)).toEqual(['浙江·杭州市']);
});
