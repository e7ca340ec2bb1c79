/**
 * Fetches a file of an engine that would wait for ever when it can't get it. Throws instead; else the engine finds
 * the file in the browser's cache.
 */
export async function fetchAhead(address: string): Promise<void> {
  const reply = await fetch(address);
  if (!reply.ok) throw new Error(`${address} answers ${reply.status}`);
  await reply.arrayBuffer();
}
