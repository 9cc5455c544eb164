export const notMemberNotice = { icon: '/static/authentication/cuowu-icon.png', title: '您还不是圈子成员，请先加入圈子！', confirmText: '确认' }

/** What the questions before a deletion have in common. */
export const removal = { icon: '/static/components/dialog-remove.png', confirmText: '确认', cancelText: '取消', isDanger: true }
