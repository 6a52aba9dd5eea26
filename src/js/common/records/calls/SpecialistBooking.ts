import type { Id } from "../people/UserRecord";

/** Days as "YYYY-MM-DD", times as minutes after midnight. */
export type Slot = { date: string; from: number; to: number };

/** A specialist whom a referrer can book for a call. */
export type BookableSpecialist = {
  id: Id;
  fullName: string;
  introduction?: string;
  company?: string;
  hasAvatar?: boolean;
  version?: number;
  availability: AvailabilityEntry[];
};

/** When a specialist can be booked on each day from `startDate` to `endDate`, both included. */
export type AvailabilityEntry = {
  scheduledId: Id;
  startDate: string;
  endDate: string;
  dailyMinutesFrom: number;
  dailyMinutesTo: number;
};

/** When somebody has booked the specialist; `myBooking`: it is the referrer who asks. */
export type BookedTime = { bookingFrom: number; bookingTo: number; myBooking: boolean };

/** The next slot in which a specialist answers Live Chat. */
export type LiveChatOffer = Slot & {
  specialist: { id: Id; fullname: string; introduction?: string; hasAvatar?: boolean; version?: number };
  booked?: boolean;
};

/** The slot that was booked for the case being built. */
export type BookedSlot = Slot & {
  specialist: BookableSpecialist | LiveChatOffer["specialist"];
  type?: "TEXT";
  /** Of a Live Chat. */
  consultationBookingId?: Id;
  /** Of a call or video call. */
  consultationId?: Id;
  patientFolderId?: Id;
  nhsNumber?: string;
};
