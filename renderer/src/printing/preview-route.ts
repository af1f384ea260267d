export const txnPreviewRoute = (txnId: number): string => `/transactions/${txnId}/preview`;
