import type { Server } from '../server';
import type { World } from '../world/world';

export function attachMessages(_server: Server, _world: World) {}
