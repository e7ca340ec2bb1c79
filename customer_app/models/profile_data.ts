/** What a new customer tells: sent without the entries that are blank. */
export interface ProfileData {
  name: string;
  gender: string;
  email?: string;
  address?: string;
  /** "yyyy-MM-dd" */
  dob: string;
}

export const ProfileData = {
  toJson({ name, gender, email, address, dob }: ProfileData): Record<string, string | number> {
    const all = { name, gender, email, address, dob, is_old_user: 0 };
    return Object.fromEntries(
      Object.entries(all).filter((entry): entry is [string, string | number] => !!String(entry[1] ?? "").trim()),
    );
  },
};
