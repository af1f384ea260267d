import { fresh, gate, page } from '@renderer/foundation/routes/pages';

const groups = gate('party_group_enabled', 'Party groups');

export const partyRoutes = [
  page('parties', () => import('./list/parties-index').then(({ PartiesIndex }) => <PartiesIndex />)),
  page('parties/new', () => import('./new-party').then(({ NewParty }) => <NewParty />), fresh),
  page('parties/:id', () => import('./detail/party-detail').then(({ PartyDetail }) => <PartyDetail />)),
  page('parties/groups', () => import('./groups/party-groups').then(({ PartyGroups }) => <PartyGroups />), groups),
];
