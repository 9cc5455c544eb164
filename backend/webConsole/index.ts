import type { Area } from '../core/area.ts'
import { consoleStandIn } from './consoleStandIn.ts'

export const webConsole: Area = [consoleStandIn]
