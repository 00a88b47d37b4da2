import { createTestIDFactory } from '#/foundation/test-ids';

export const ScanQrTestID = createTestIDFactory('scan-qr', {
  title: 'title',
  scanFrame: 'scan-frame',
  torchButton: 'torch-button',
  enterCodeButton: 'enter-code-button',
  codeInput: 'code-input',
  backButton: 'back-button',
});
