/**
 * The flags of the contract store that open sheets. A module sets one, and the sheet's host shows it.
 * All are cleared whenever a contract is opened or left, so none can open over the next contract.
 */

/** These show figures of the contract as it was, so opening the same one again closes them too. A renewal leaves them open, and they load anew. */
export const closedFigurePopups = {
  showContractAllAmountPopup: false,
}

export const closedDialogs = {
  ...closedFigurePopups,
  forwardInfo: false,
  showContractApplicationPopup: false,
}

export type ContractDialog = keyof typeof closedDialogs
