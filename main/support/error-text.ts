/** What went wrong, in the words of whatever was raised. */
export const errorText = (error: unknown): string => (error instanceof Error ? error.message : String(error));
