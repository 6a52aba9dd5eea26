import { vi } from "vitest";

/** As long as `expect.poll` waits (`vitest.config.ts`). The runner's own second is soon over on a busy machine. */
const PATIENCE = 20_000;

const { waitFor } = vi;
vi.waitFor = (condition, options = PATIENCE) => waitFor(condition, options);
