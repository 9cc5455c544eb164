export { countContracts } from './contractCalls.ts'
