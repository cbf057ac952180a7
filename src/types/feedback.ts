export const EToastPlacement = { top: 'top', bottom: 'bottom' } as const;
export type EToastPlacement = (typeof EToastPlacement)[keyof typeof EToastPlacement];

export const EToastAnimationType = { slideIn: 'slide-in', zoomIn: 'zoom-in' } as const;
export type EToastAnimationType = (typeof EToastAnimationType)[keyof typeof EToastAnimationType];

/** The kinds of toasts. Nothing reads them: the look comes from the toast's style. */
export const EToastType = {
  normal: 'normal',
  success: 'success',
  danger: 'danger',
  warning: 'warning',
} as const;
export type EToastType = (typeof EToastType)[keyof typeof EToastType];

export const EConfirmButtonStyle = { cancel: 'cancel', default: 'default' } as const;
export type EConfirmButtonStyle = (typeof EConfirmButtonStyle)[keyof typeof EConfirmButtonStyle];
