import { LocationUtil, uploadPlace } from '#/features/whom_to_meet/location_util';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { Dadavav } from '#/model/dadavav';
import { getProvince } from '#/utils/user_texts';

/** Finds out where the user is, and tells the server. Asks for the permission at the first start on this phone. */
export async function findPlace() {
  if (!(await LocationUtil.updateLocation())) void uploadPlace(LocationUtil.lastUpdatedLocation);
  await offerPeopleHere();
}

/** Offers to show people of the province where the user is now, if the lists show another one. */
export async function offerPeopleHere() {
  if (await LocationUtil.getUserLocationPermission())
    SelectAgeAndAreaManager.switchChangeLocation(getProvince(Dadavav.instance.currentLogonUser?.location));
}
