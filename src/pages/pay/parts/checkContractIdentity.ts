import { findContractIdentity } from '@/api/contract'

/** Whether the user is a representative or a member of the contract's channel. Others may act on its orders too, after a warning. */
export const checkContractIdentity = async (contractId: number): Promise<boolean> =>
  !!await findContractIdentity({ id: contractId, contractId, isNullThrow: false })
