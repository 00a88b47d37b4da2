export const MIN_CHARACTERS = 8;

/** What a new password needs. Letters with accents count for neither kind. */
export const checkPassword = (password: string) => ({
  hasEightChars: password.length >= MIN_CHARACTERS,
  hasUpperCase: /[A-Z]/.test(password),
  hasLowerCase: /[a-z]/.test(password),
  hasNumber: /[0-9]/.test(password),
});

export const isGoodPassword = (password: string) => Object.values(checkPassword(password)).every(Boolean);
