/** Returns the body of a response. */
export const readText = (response: Response): Promise<string> => response.text();
