/*
 * Lists the functions that set up the user area: its calls, the display of open codes and the
 * route for drawn faces.
 */
import type { Area } from '../core/area.ts'
import { accountCalls } from './accountCalls.ts'
import { codeStandIn } from './codes.ts'
import { faces } from './faces.ts'
import { loginCalls } from './loginCalls.ts'
import { profileCalls } from './profileCalls.ts'
import { registrationCalls } from './registrationCalls.ts'
import { settingsCalls } from './settingsCalls.ts'

export const users: Area = [loginCalls, registrationCalls, profileCalls, accountCalls, settingsCalls, codeStandIn, faces]
