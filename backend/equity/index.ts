import type { Area } from '../core/area.ts'
import { equityCalls } from './equityCalls.ts'

export const equity: Area = [equityCalls]
