import type { NotConfiguredReply } from '../answers';
import type { Payload } from '../schemas';

interface MessageTemplate {
  txnType: 'Sale' | 'PaymentReminder';
  /** The words in braces are for the window to fill. */
  templateText: string;
  enabled: boolean;
}

export interface WhatsAppShare {
  phone?: string;
  message?: string;
  /** Gives the text when there is no message. */
  invoiceData?: { partyName?: string; txnRefNumber?: string; totalAmount?: number };
}

type Opened = { success: true } | { success: false; message: string };

export interface MessagingOperations {
  MESSAGING_SHARE_WHATSAPP(share: WhatsAppShare): { success: true; url: string } | { success: false; message: string };
  PARTY_CONTACT_OPEN(contact: Payload<'PARTY_CONTACT_OPEN'>): Opened;
  BANK_DETAILS_EMAIL_OPEN(
    email: Payload<'BANK_DETAILS_EMAIL_OPEN'>,
  ): Opened | { success: false; code: typeof BANK_SHARE_NOTHING };
  MESSAGING_SEND_SMS(sms: { phone?: string; text?: string }): NotConfiguredReply;
  MESSAGING_GET_CONFIG(): MessageTemplate[];
}

/** The code with which the sharing of empty bank details is refused. */
export const BANK_SHARE_NOTHING = 'NOTHING_TO_SHARE';
