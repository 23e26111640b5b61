/** A phone number that its owner knows again and nobody else can call. */
export const masked = (text: unknown) => String(text ?? '').replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')
