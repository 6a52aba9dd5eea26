const NOTICE_SECONDS = 5;

/** Tells something that needs no answer, in the upper right corner unless another one is named. */
export async function notify(
  kind: "success" | "info" | "error",
  title: string,
  placement?: "bottomLeft",
): Promise<void> {
  const { notification } = await import("../toasts");
  notification[kind]({ title, duration: NOTICE_SECONDS, ...(placement && { placement }) });
}
