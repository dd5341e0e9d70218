import type { Server } from '../server';
import type { World } from '../world/world';

export function attachConnection(_server: Server, _world: World) {}
