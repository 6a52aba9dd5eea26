export async function tellSaved(): Promise<void> {
  const { message } = await import("../../../common/toasts");
  message.success("Your changes have been saved.");
}
