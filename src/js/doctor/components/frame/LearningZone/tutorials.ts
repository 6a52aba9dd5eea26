/**
 * Holds the tutorials as plain data, one list for each role, which the page turns into tiles. The
 * ending of `file` decides what a tile does: ".pdf" opens outside the application, all else is
 * played as MP4 in a dialog. The folder doesn't follow the role: the first entry for specialists
 * lies under "gp/". Within a list a file may appear once, because the page uses it as the key;
 * labels such as "User Guides" do occur in both lists.
 */
export type Audience = "referrer" | "specialist";

/**
 * Adding a tutorial takes one such entry in the right list, but the test of the page counts the
 * tiles, 5 and 11, and checks the first and the sixth label.
 */
export type TutorialRecord = {
  /**
   * Names the tile and, for a video, also becomes the title of its dialog.
   */
  label: string;
  /** Below the address of the learning content, as it goes into an address: "+" stands for a blank. */
  file: string;
  /** The name of a Material icon. */
  icon: string;
};

/** In the order in which they are shown. A PDF is a guide to read, all others are videos. */
export const TUTORIALS: Record<Audience, readonly TutorialRecord[]> = {
  referrer: [
    { label: "User Guides", file: "gp/GP+User+Guide.pdf", icon: "menu_book" },
    { label: "Getting Started", file: "gp/Getting+started.mp4", icon: "flag" },
    { label: "How to navigate the home page", file: "gp/How+to+navigate+the+Home+Page.mp4", icon: "home" },
    { label: "How to start a new case", file: "gp/How+to+Start+a+New+Case.mp4", icon: "note_add" },
    {
      label: "How to locate the Help Tutorials",
      file: "gp/How+to+locate+the+Help+Tutorials.mp4",
      icon: "help_outline",
    },
  ],
  specialist: [
    {
      label: "How to view and change your account settings",
      file: "gp/How+to+view+and+change+your+account+settings.mp4",
      icon: "manage_accounts",
    },
    { label: "User Guides", file: "specialist/Specialist+User+Guide.pdf", icon: "menu_book" },
    { label: "Getting Started", file: "specialist/Getting+started.mp4", icon: "flag" },
    { label: "How to add a schedule", file: "specialist/How+to+add+a+schedule.mp4", icon: "event" },
    {
      label: "How to complete a saved referral",
      file: "specialist/How+to+Complete+a+saved+Referral.mp4",
      icon: "assignment_turned_in",
    },
    {
      label: "How to complete a patient referral on a call back",
      file: "specialist/How+to+Complete+Patient+referrals+on+a+Call+Back.mp4",
      icon: "phone_callback",
    },
    { label: "Introduction to the menu bar", file: "specialist/Introduction+to+the+menu+bar.mp4", icon: "menu" },
    {
      label: "How to view or change your account settings",
      file: "specialist/How+to+view+and+change+your+account+settings.mp4",
      icon: "settings",
    },
    { label: "How to change your details", file: "specialist/How+to+change+your+details.mp4", icon: "badge" },
    {
      label: "How to locate the help tutorials",
      file: "specialist/How+to+locate+the+help+Tutorials.mp4",
      icon: "help_outline",
    },
    {
      label: "How to place yourself on call",
      file: "specialist/How+to+place+yourself+On+Call.mp4",
      icon: "phone_in_talk",
    },
  ],
};
