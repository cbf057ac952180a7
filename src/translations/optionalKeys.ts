/**
 * The keys that a table may leave out, so that the language shows them in English. In the list the name
 * of a group is followed by the names of its texts. Texts without a group come first.
 */
export const optionalKeys = keysOf(`
    slogan agreementAccessWallet nft nft_plural unlockDate uptime
  titles:
    staking.rewardAddress staking.selectNode staking.balanceSource staking.stakingEndDate
    staking.stakingDuration staking.youAreStaking staking.delegatorAdded enterEmail privateKey
    priceChart status Network DerivationPath advancedSettings walletConnect selectAll
    contractChainNameExtended exchangeChainNameExtended platformChainNameExtended sourceChain
    destinationChain ExportTx ImportTx validatorStake available numberDelegators endTime name
    useThisWallet customAddress publicKey congratulations emailRequired passcodeRequirement
    enableNotifications selectNetwork enterAddress yourContacts message copyLink more methods
    enhancedSecurity secureCryptoStorage sendReceiveInstantly connectToExchanges stakeEarnRewards
    governanceDashboard method primaryType chain newChainId newChainName gasPrice gasLimit
    contents wallet data acceptTerms knownSecurityRisk domainMismatch unknownDomain
    choosingDerivationPath
  descriptions:
    staking.rewardRecipient staking.selectNode staking.whichTokensToSpend staking.stakingEndDate
    contractAddress exchangeAddress platformAddress addAccountName
    accessWallet digitalWallet passcodeRequirement enableNotifications accNameNotChange
    changeDisplayName secureCryptoWallet forYourBrowser transformPhoneIntoLedger invitationText
    dangerousTypeOfSigning connectionSuccessful unsafeDomainWarning domainMismatchWarning
    unverifiableDomainWarning unknownTXRequestorWarning choosingDerivationPath
    redirectToImportAccountMessage
    enableTestNetworks selectMainnetChain switchMainNetworkWarning recoveryPhraseInstructions
  warnings:
    enterAccountName pendingTransaction insufficientNativeTokens pendingPathChange
  placeholders:
    searchNodeIdOrName mnemonicPhrase privateKey
  buttons:
    termsOfService privacyPolicy chain done viewFullHistoryOnExplorer derivationPath
    addRewardAddress select addAccountName accessWallet stake allow inviteFriends invite invited
    getStarted connectWallet switchNetwork switchAccount claimRewards scanQRCode showBalanceAssets
  banners:
    verifyAddressMessage
  backupWallet:
    mnemonicPhrase
  staking:
    produceDesc voteDesc tavroDesc producer voter produce vote estimatedReward stakingDuration
    nodeID noPendingRewards
  rewards:
    total validation delegation row.stake row.reward
  errors:
    no_accounts_for_mnemonic invalidTavroPChainAddress notEnoughTokens delegate.incorrectAmount
    chainNotSupported insufficientFunds accountNotFound cantSendToYourself keyNotFoundInKeychain
    nothingToUnstake unableToProcessUnstakeRequest failedCopyKey failedRetrieveKey
    failedConvertKey failedSwitchDerivationPath userAuthUndefinedMessage operationTimedOut
    wc.networkCompatibility.title wc.networkCompatibility.required
    wc.networkCompatibility.supported wc.eventsCompatibility invalidQRCodeFormat
    onlySupportedOnChains onlySupportedOnChains_plural unpredictableGasLimit transactionRejected
    rpcError signatureFailed noAuthKeys noKeyPairFound noChainId chainMismatch.title
    chainMismatch.message accountMismatch.title accountMismatch.message
  transactions:
    rewarded pending dateReward rewardDatePrice totalReward rewardReceived feeReceived
    stakeEndDate stakeStartDate rewardPending addValidator addDelegator sentToSelf
  signingRequest:
    wantsConnectWallet signatureRequest switchChain
  permissions:
    camera.unavailable storage.unavailable contacts.deniedTitle contacts.deniedSubtitle
    contacts.unavailable
  newTerms:
    beforeLinkPart afterLinkPart termsLinkLabel middleLabelPart policiesLinkLabel modalTitle
    buttonLabel provideEmail
  appFeatures:
    selfCustodyWebWallet yourOwnPrivateKey secureWithBiometrics addMultipleDevices noGasFees
    usernames bridgeMajorAssets multipleNetworkBridges decentralizedTrading allTradesOnChain
    competitiveTradingFees advancedDeFiFeatures voteForNetworkValidators earnVariableRewards
    addToLiquidityPools yieldFarmingRewards joinDAOs voteOnProposals developmentGrants earnRewards
`);

/**
 * Adds every text under its full key, so "rewards: total row.stake" gives rewards.total and
 * rewards.row.stake. It has to remain a function declaration: the constant above calls it while
 * the module loads, which works only because declarations are hoisted.
 */
function keysOf(list: string): ReadonlySet<string> {
  // A repeated key is stored once, so a duplicate in the list does no harm but is not reported
  // either.
  const keys = new Set<string>();
  // The prefix for the names that follow. It is empty only before the first heading, so slogan and
  // the other single texts must stay at the top; below "titles:" the same word would become
  // titles.slogan.
  let group = '';
  // Splits at blanks and line breaks alike, so names can be moved between lines freely. trim()
  // keeps the line breaks next to the backticks from producing empty names, which would end up as
  // the keys "" and "appFeatures.".
  for (const name of list.trim().split(/\s+/)) {
    // A heading replaces the prefix and adds no key. Since it does not extend the previous one,
    // deeper levels are spelled out in the names: wc.networkCompatibility.title below "errors:"
    // becomes errors.wc.networkCompatibility.title. The colon must follow the name without a
    // blank, or the group's name would be taken for a text.
    if (name.endsWith(':')) group = name.replace(':', '.');
    else keys.add(group + name);
  }
  // Lookups need the full key with exact case: titles.Network is found, titles.network is not.
  // Callers see a read-only type, though the object itself is a normal Set.
  return keys;
}
