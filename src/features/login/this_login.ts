import { Controller, registry } from '#/base/controller';

class ThisLogin extends Controller {}

/** Owns the timers and listeners that belong to no page, but to the user: they end at the logout. */
export const thisLogin = (): Controller => registry.find(ThisLogin) ?? registry.put(new ThisLogin());
