const CONFIG = { encoding: "LINEAR16", sampleRateHertz: 44_100, languageCode: "en-US" };

type Recognition = { results?: { alternatives: { transcript: string }[] }[] };

/** The recording is base64 text. What comes back is what was said, or nothing when no speech was recognised. */
export async function uploadSpeechRecordingToGoogle(
  address: string,
  audio: string,
  signal: AbortSignal,
): Promise<string | undefined> {
  const answer = await fetch(address, {
    method: "POST",
    headers: { "content-type": "application/json; charset=UTF-8" },
    body: JSON.stringify({ config: CONFIG, audio: { content: audio } }),
    credentials: "omit",
    signal,
  });
  // The address holds the key, which must not get into an error's text.
  if (!answer.ok) throw new Error(`The speech service answered ${answer.status}`);
  const { results } = (await answer.json()) as Recognition;
  return results?.map(({ alternatives }) => alternatives[0]?.transcript ?? "").join(" ");
}
