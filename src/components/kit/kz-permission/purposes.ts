import type { configStore } from '@/store/configStore'

type Permission = Parameters<(typeof configStore)['getPermission']>[0]

export interface Purpose {
  question: string
  reason: string
  /** Purposes with the same permission share the user's stored answer. */
  permission?: Permission
}

const ask = (wish: string, reason: string, permission: Permission): Purpose => ({ question: `请允许"沃垣汇APP"${wish}？`, reason: `用于实现${reason}功能`, permission })

/** The explanation for each use of a device permission. */
export const purposes = {
  photoVideo: ask('访问照片和视频', '聊天发送图片、视频', 'photoVideoPermission'),
  fileAccess: ask('访问文件', '聊天发送文件', 'fileAccessPermission'),
  camera: ask('访问摄像头', '聊天发送图片', 'cameraPermission'),
  cameraAva: ask('访问摄像头', '上传头像', 'cameraPermission'),
  photoAva: ask('访问相册', '上传头像', 'photoVideoPermission'),
  cameraScan: ask('访问摄像头', '扫描二维码', 'cameraPermission'),
  homeCameraScan: ask('访问摄像头和相册', '扫描二维码', 'cameraPermission'),
  photoFeedback: ask('访问相册', '反馈上传图片', 'photoVideoPermission'),
  photoComplaint: ask('访问相册', '投诉上传图片', 'photoVideoPermission'),
}
export type PermissionType = keyof typeof purposes

export const unknownPurpose: Purpose = { question: '请允许相关权限以使用此功能？', reason: '请允许相关权限以使用此功能' }
