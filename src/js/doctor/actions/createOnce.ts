import { claimWizard } from "./caseInWizard";

let isCreating = (): boolean => false;

/** Another click must not create a case twice, however long the first one takes. Meanwhile another case may follow. */
export async function createOnce<Created>(create: () => Promise<Created>): Promise<Created | undefined> {
  if (isCreating()) return undefined;
  const isSameCase = claimWizard.join();
  isCreating = isSameCase;
  try {
    return await create();
  } finally {
    if (isCreating === isSameCase) isCreating = () => false;
  }
}
