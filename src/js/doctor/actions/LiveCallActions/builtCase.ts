import type { NewCall } from "../../../common/records/cases/NewCall";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import type { DoctorState } from "../../store";
import { claimWizard } from "../caseInWizard";

type Context = Pick<HandlerContext, "currentState">;

export function builtCase({ currentState }: Context): NewCall {
  return plain<NewCall>(currentState<DoctorState>().getIn(["livecall", "newCall"]));
}

/** For what goes on after a request: gives the case as it is by then, and nothing once the wizard holds another one. */
export function holdBuiltCase(context: Context): () => NewCall | undefined {
  const isSameCase = claimWizard.join();
  return () => (isSameCase() ? builtCase(context) : undefined);
}
