type SubmitEvent = { target: EventTarget; preventDefault(): void };

/** Keeps the page in place. True when every field is in order; otherwise the browser says what is missing where. */
export function handleFormValidation(event: SubmitEvent): boolean {
  event.preventDefault();
  return (event.target as HTMLFormElement).reportValidity();
}
