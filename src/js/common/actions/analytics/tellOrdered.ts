/** Large reports are made in their own time. */
export async function tellOrdered(): Promise<void> {
  const { message } = await import("../../toasts");
  message.success("The report is being generated. You will be notified by e-mail when it's ready for download.");
}
