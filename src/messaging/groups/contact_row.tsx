import { memo } from 'react';

import { Icon } from '@/core/theme/icon';
import { ListRow, useTones } from '@/kit';
import { CheckMark } from '@/kit/fields/check_box';

import { ContactAvatar } from '../shared/chat_avatar';
import { nameOf, type ChatContact, type ConversationKey } from '../chat/records';

const textsOf = (contact: ChatContact) => {
  const title = nameOf(contact);
  return { title, subtitle: contact.cmpname === title ? '' : contact.cmpname };
};

interface ContactChoiceProps {
  contact: ChatContact;
  isChosen: boolean;
  onChoose: (key: ConversationKey) => void;
}

/** One of thousands: a choice draws its own row alone. */
export const ContactChoice = memo(function ContactChoice({ contact, isChosen, onChoose }: ContactChoiceProps) {
  return (
    <ListRow
      {...textsOf(contact)}
      left={<ContactAvatar contact={contact} size={36} />}
      right={<CheckMark checked={isChosen} />}
      selected={isChosen}
      onPress={() => onChoose(contact.key)}
    />
  );
});

interface CandidateProps {
  contact: ChatContact;
  onAdd: (contact: ChatContact) => void;
}

export const Candidate = memo(function Candidate({ contact, onAdd }: CandidateProps) {
  const { tint } = useTones();
  return (
    <ListRow
      {...textsOf(contact)}
      left={<ContactAvatar contact={contact} size={36} />}
      right={<Icon glyph="plus" size={18} color={tint} />}
      leads={false}
      onPress={() => onAdd(contact)}
    />
  );
});
