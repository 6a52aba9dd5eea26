const KEY = "vornalix_username";

/** The name that the sign-in page starts with; empty when none is remembered. */
export function rememberedUsername(): string {
  return localStorage.getItem(KEY) ?? "";
}

export function rememberUsername(username: string): void {
  localStorage.setItem(KEY, username);
}
