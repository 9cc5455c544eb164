/**
 * The flags of the contract store that open dialogs. A module or a frame sets one, and the dialog's host shows it.
 * All are cleared whenever a contract is opened or left, so none can open over the next contract.
 */

/** The dialogs of confirming and signing. A step of the other party closes those that it has overtaken. */
export const closedSigningDialogs = {
  editDialog: false,
  notWrittenDialog: false,
  againDialog: false,
  enterSignDialog: false,
  backDialog: false,
  backTipDialog: false,
  startSignature: false,
  secureDialog: false,
  tipSetSecurityPWDDialog: false,
  signatureDialog: false,
  agentNameDialog: false,
  goSignTip: false,
  startSuccessDialog: false,
  signCompleteDialog: false,
  rejectEnterDialog: false,
}

/** These show figures of the contract as it was, so every load closes them. */
export const closedFigurePopups = {
  showContractAllAmountPopup: false,
  showContractAmountDetailPopup: false,
}

export const closedDialogs = {
  ...closedSigningDialogs,
  ...closedFigurePopups,
  forwardInfo: false,
  notOpenPayDialog: false,
  showContractApplicationPopup: false,
}

export type ContractDialog = keyof typeof closedDialogs
