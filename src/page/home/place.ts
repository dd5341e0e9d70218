import { afterFirstView } from '#/features/start/first_view';
import { LocationUtil, uploadPlace } from '#/features/whom_to_meet/location_util';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { Dadavav } from '#/model/dadavav';
import { getProvince } from '#/utils/user_texts';

/** Learns where the user is, asking him for leave at his first start on this phone, and tells the server. */
export async function findPlace() {
  if (!(await LocationUtil.updateLocation())) void uploadPlace(LocationUtil.lastUpdatedLocation);
  await offerPeopleHere();
}

/** The lists may show people of another province than the one where he is now. */
export async function offerPeopleHere() {
  await afterFirstView(); // that is what he is asked about
  if (await LocationUtil.getUserLocationPermission())
    SelectAgeAndAreaManager.switchChangeLocation(getProvince(Dadavav.instance.currentLogonUser?.location));
}
