import type { Id } from "../people/UserRecord";

/** With it another system refers in the practice's name. `id` is the practice's; there may be no key yet. */
export type ApiKey = { id: Id; apiKey: string | null };
