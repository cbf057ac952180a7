/*
 * Turns the actions of a link request into a list of rows, with a count above it if there are
 * several. For each action, `readTransfer` and `dexActionTitle` try to recognise it, and the first
 * result that exists selects the row; otherwise the raw fields are shown. Below the row come
 * details that it leaves out, such as a memo or a signer other than the current one.
 */
import type { PlainAction } from '@libs/chain-api/transactions';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/UI/Text';
import { useSelector } from '@/store/hooks';
import { marketsTokensSelector } from '@/store/selectors/marketTokens';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { LinkRequest } from '@/types/signingRequests';
import { FoldedText } from '../FoldedText';
import { BaseAction } from './BaseAction';
import { dexActionTitle } from './dexActionTitle';
import { OtherTransactionsRequestInformation } from './OtherTransactionsRequestInformation';
import { TransferRequestAction } from './TransferRequestAction';
import { readTransfer } from './transfer';

/** Lists the actions in the order in which the chain runs them. */
export function TransactionRequestInformation({ request }: { request: LinkRequest }) {
  const translate = useTranslation();
  const { actions } = request;
  return (
    <View>
      {actions.length > 1 && (
        // The count is shown because some actions may be below the edge of the screen.
        <Text style={styles.count}>
          {translate('signingRequest.actionCount', { count: actions.length })}
        </Text>
      )}
      {actions.map((action, position) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a transaction may hold the same action twice
        <TransactionAction key={position} action={action} request={request} />
      ))}
    </View>
  );
}

/**
 * Reads the market tokens from the store on each render, even for a transfer, because a hook must
 * not be called conditionally.
 */
function TransactionAction({ action, request }: { action: PlainAction; request: LinkRequest }) {
  const translate = useTranslation();
  const { signer } = request.resolved;
  const avatar = request.avatars.get(action.account);
  const transfer = readTransfer(action);
  const dexTitle = dexActionTitle(action, useSelector(marketsTokensSelector));
  // A site can also request the signature of another account or permission that has the same key.
  const signers = action.authorization.map(({ actor, permission }) => `${actor}@${permission}`);
  // One differing entry is enough, and then all signers are listed. With the signer alice@active,
  // the list [alice@active, bob@active] gives true, while [alice@active] and an empty list give
  // false.
  const hasOtherSigners = signers.some((other) => other !== String(signer));

  const details: [label: string, value: string][] = [];
  // The row of a transfer shows the recipient but not the payer, so a payer other than the signing
  // account is named here.
  if (transfer && !signer.actor.equals(transfer.from)) {
    details.push([translate('signingRequest.sentFrom'), `@${transfer.from}`]);
  }
  if (hasOtherSigners) {
    details.push([translate('signingRequest.authorizedBy'), signers.join(', ')]);
  }
  // An empty memo is falsy and adds no line.
  if (transfer?.memo) details.push([translate('titles.memo'), transfer.memo]);

  // The first two cases cannot both apply, since `dexActionTitle` has no title for an action named
  // `transfer`. The last case must stay the fallback, so that an unrecognised action still shows
  // its fields.
  function renderRow() {
    if (transfer) return <TransferRequestAction transfer={transfer} />;
    if (dexTitle) return <BaseAction avatar={avatar} title={dexTitle} />;
    return <OtherTransactionsRequestInformation action={action} avatar={avatar} />;
  }
  return (
    <View style={styles.action} testID="TransactionAction">
      {renderRow()}
      {details.map(([label, value]) => (
        <FoldedText key={label} text={`${label}: ${value}`} style={styles.detail} />
      ))}
    </View>
  );
}

const smallText = {
  fontSize: FontSize.small,
  lineHeight: LineHeight.normal,
  color: Colors.trolleyGrey,
};

const styles = StyleSheet.create({
  count: { ...smallText, textAlign: 'center' },
  action: {
    marginHorizontal: MetricsSizes.medium,
    paddingVertical: MetricsSizes.regular,
    gap: MetricsSizes.small,
    borderBottomWidth: 1,
    borderBottomColor: Colors.whisper,
  },
  detail: { ...smallText, paddingLeft: 55 },
});
