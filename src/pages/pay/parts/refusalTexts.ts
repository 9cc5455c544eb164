/** An order is refused in the same words by an approver and outside any approval. */
export const refusalTexts = {
  title: '拒付付款单',
  prompt: '拒付付款单，将打回到发起方，该单据将作废。若确定拒付，请输入你的拒付理由。',
  placeholder: '请输入拒付理由',
}
