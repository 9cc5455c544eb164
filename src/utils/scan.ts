export function scanWithNetworkCheck(_needQrcodeType: 0 | 2): void {}
