import type { FormOwnerType } from "../utils/cases/formOwner";
import type { HandlerContext } from "../utils/store/buildActions";

/** A service or practice comes with its forms, and with where they are used. */
export async function fetchFormOwner(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  entityType: FormOwnerType,
): Promise<void> {
  if (entityType === "practice") {
    const { PracticeActions } = await import("../../practice/actions/PracticeActions");
    await dispatch(PracticeActions.Actions.FetchPractice());
  } else {
    const { ServiceActions } = await import("../../service/actions/ServiceActions");
    await dispatch(ServiceActions.Actions.FetchService());
  }
}
