import type { Id } from "../../../common/records/UserRecord";
import { SimpleAction } from "../../../common/utils/buildActions";

/** Nobody gives the duty up. Without a day it is today's. */
export type FirstOnCall = { roleId: Id; userId: Id | null; day: string | null };

/** Who is called before whom. */
export const callOrderHandlers = {
  UpdateServiceFirstOnCall: SimpleAction<FirstOnCall>(),

  ConfigureSpecialistOrdering: SimpleAction(),
  UpdateSpecialistOrdering: SimpleAction<{ specialistId: Id; newPosition: number }>(),
  CancelConfigureSpecialistOrdering: SimpleAction(),
  SaveSpecialistOrdering: SimpleAction<{ specialistIds: Id[]; callback?: () => unknown }>(),
};
