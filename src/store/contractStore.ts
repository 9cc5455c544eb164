import { defineStore } from 'pinia'
import { pinia } from './pinia'

export const contractStore = defineStore('contract', {
  state: () => ({ currentContractId: '' as string | number, currentContractType: '' }),
  actions: {
    setCurrentContractId(id: string | number) { this.currentContractId = id },
    setCurrentContractType(type: string) { this.currentContractType = type },
    updateModuleData(_data: never) {},
    setModuleState(_data: never) {},
    updateContractContent(_data: never) {},
    exitContract(_data: never) {},
    signSuccessContract(_data: never) {},
  },
})(pinia)
