/** The client asks for this icon to learn whether the service can be reached: a single pixel. */
export const favicon = Buffer.from(
  'AAABAAEAAQEAAAEAIAAwAAAAFgAAACgAAAABAAAAAgAAAAEAIAAAAAAACAAAAAAAAAAAAAAAAAAAAAAAAAB6Sh//AAAAAA==',
  'base64',
);
