import { SettingsChange, type SpaceContent } from '@/api/space'
import type { Api } from '../core/api.ts'
import { holdingsOf } from '../tools/holdings.ts'
import type { Membership } from './records.ts'
import { Spaces } from './spaces.ts'

