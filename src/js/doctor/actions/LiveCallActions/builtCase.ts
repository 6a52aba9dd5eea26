import type { NewCall } from "../../../common/records/NewCall";
import type { HandlerContext } from "../../../common/utils/buildActions";
import type { DoctorState } from "../../store";

export function builtCase({ currentState }: Pick<HandlerContext, "currentState">): NewCall {
  return currentState<DoctorState>().getIn(["livecall", "newCall"]).toJS() as NewCall;
}
