// In these lists the name of a group is followed by the names of its texts. Texts without a group come
// first. A key that is in neither list was added later, and every table contains it.

/** The keys that every table contains. */
export const coreKeys = keysOf(`
    agreement default or by soldFor boughtFor item item_plural items activity info history yes no
    max step of confirmed tryAgain correct amount you to from fee total address successfullyCopied
    cancel sign recent result available notFound error profileHasBeenUpdated
  titles:
    noDevicesYet devices recentAccounts currentDevices largeData verifyEmail publicName username
    recoveryPhrase markets welcomeBack selectAccount balance tokens nfts liquidityToken
    stubTransactions transactions stats buy buyWithTavroPay receive selectProducer stakingComplete
    unstakingComplete votingComplete sendAsset.AddTokenRecipient sendAsset.Confirmation
    staking.selectAmount staking.voteBlockProducers enterPin setPin confirmPin importNewAccount
    loginWithKey SettingsMain Currency Language Notifications Authorization ProfileSettings
    BackupWallet ChooseCollection preferences security support appsWebsites selectOne OFACCountry
    selectDeviceType noTransactionFound addNewDevice highRiskTokens authenticationMethod newDevice
    success noCollectionsYet collections viewOn noActivityYet assetId attributes noAssetHistoryYet
    selectAsset sortBy sendItems.item sendItems.item_plural sendingNfts.nft sendingNfts.nft_plural
    chooseNfts review memo to collection noItemsFound download notSupported selectDefaultDevice
    identificationRequired insufficientBlockchainStorage email tavroPayInfoModal
    reviewRecoveryPhraseModal accountBackupComplete createAnAccount verifyPhrase
    yourAccountCreated portfolioOverview showAllAccounts showAllNetworks
  filters:
    priceLowToHigh priceHighToLow alphaAtoZ alphaZtoA assetIdLowToHigh assetIdHighToLow
  descriptions:
    feelFreeToAddDevices termsAndConditions.accessMultipleBlockchains
    termsAndConditions.pleaseReadAndAgree termsAndConditions.iReadAndAgree createAccount
    verifyEmail publicName recoveryPhrase verifyPhrase verifyNumberInPhrase chosenName username
    enterKey multipleAccounts stubTransactions appBlocked staking.selectAmount
    staking.voteProducers signupWithEmail enableBiometrics OFACCountry emptyCollectionsHint
    deviceName deviceNamePublic generatedDeviceKey youJustAddedDevice sharingSupport
    successfullyDownloaded exchangesWarning defaultSelectedKey identificationRequired
    tavroPayInfoModal dontShowAgain reviewRecoveryPhraseModal confirmPhrase
  warnings:
    creationWarning
  placeholders:
    email enterCode publicName username privateKeyOrPhrase search deviceName accountName
  buttons:
    next show hide import signup create refresh terms createAccount continue confirm cancel
    resendEmail finish login send receive buy viewOnExplorer shareAddress sendAnotherTransfer
    returnToWallet profileSettings biometrics testnetChain accountVerification notifications
    darkmode backupWallet linkedWebsites contactUs requestAccountDeletion termsConditions
    pushNotifications alerts newTokenAlerts delete save setAsDefault updateStake availableBalance
    staked unstaking claimNow nextClaimIn addStake learnMore close revealPrivateKey backupToICloud
    hideBalanceTokens showBalanceTokens wrongWord copy goToNorvixMarket sendItem selectRecipient
    sendItems sendItems_plural apply addDevice loginWithWallet signout startProcess contactSupport
    ok buyMore currency language swap.norvix swap.tavro restartQuiz reviewPhrase viewAccount
    deselectAll selectAll allAccounts allNetworks accountsCount accountsCount_plural networksCount
    networksCount_plural
  validators:
    minTextLength maxTextLength lowerCase usernameAvailable
  banners:
    stakingRewards.title stakingRewards.description getStarted.title getStarted.description
    verify.title verify.description
  time:
    day day_plural hour hour_plural minute minute_plural
  backupWallet:
    privateKey dangerZone weCantRecover alertTitle callToAction phrase toReveal typeHere
    alertDescription
  staking:
    doYouWantToRestake waitSomeTime noStakingRewards stakingRewards claimingRewards
    successfullyClaimed successfullyRefunded
  exchanges:
    memoErrors.MEXC memoErrors.tavroPay memoErrors.kucoin memoErrors.bithumb memoErrors.gateio
    memoErrors.hitBTC memoErrors.coinEx
  errors:
    mfa_required something_went_wrong no_accounts_for_key invalid_mx_record disposable_email
    invalid_parameters expired_verification_code invalid_verification_code
    KeyDoesntMatchAnyPermission error_updating_stake claiming_error fingerprintCanceledByUser
    failedEncryptOrDecryptKey fetchingFeeError generateAddressError shareError
    unrecognizedPrivateKeyType invalidBase58Value checksumDoesntMatch NYResidentsNotAllowed
    noAnyWAKeysSelected unableToCheckKYC unauthorizedAccess invalidNetwork unableToAddWAKey
    unableToLinkWeb decodedKeyIsUndefined notLoggedIn
  transactions:
    transactionId memo sent received
  signingRequest:
    authorize unknownRequestorWarning unknownRequestor wantsVerifyAccount confirmTransaction
    accessAccountInfo.title accessAccountInfo.subtitle otherPermissions.title
    otherPermissions.permissions.subtitle otherPermissions.permissions.makeTransactionRequest
    otherPermissions.permissions.viewPublicHistory
  send:
    to token addMemo sendNow chain error
  permissions:
    openSettings camera.deniedTitle camera.deniedSubtitle storage.deniedTitle
    storage.deniedSubtitle
  platforms:
    native crossPlatform ethereum
  dex:
    buy sell market orderbook limit stopLoss takeProfit order marketBuy marketSell orderTitle
    orderTitleWithTrigger processActionTitle processActionTitle_plural processSLTPActionTitle
    processSLTPActionTitle_plural withdrawallAction cancelorderActionTitle
  termsAndConditionsInfoModal:
    titles.creatingAccount titles.whatCanYouDo descriptions.accountIsMasterKey
    descriptions.learnMoreHere descriptions.unlockTheEcosystem descriptions.securelyBuyStoreSend
`);

/** The keys that only Arabic, Spanish and Turkish translate. Other languages show them in English. */
export const extendedKeys = keysOf(`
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
    recipientMemoWarning contractAddress exchangeAddress platformAddress addAccountName
    accessWallet digitalWallet passcodeRequirement enableNotifications accNameNotChange
    changeDisplayName secureCryptoWallet forYourBrowser transformPhoneIntoLedger invitationText
    dangerousTypeOfSigning connectionSuccessful unsafeDomainWarning domainMismatchWarning
    unverifiableDomainWarning unknownTXRequestorWarning choosingDerivationPath
    redirectToImportAccountMessage required memo depositAddress addressAndMemoRequired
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
 * Turns a list into full keys in one pass: a heading is remembered as a prefix, and any other name
 * is added behind the current prefix. For example, "slogan uptime titles: status Network" gives
 * slogan, uptime, titles.status and titles.Network. Both lists above are read while the module
 * loads, before execution gets down here. That works because a function declaration is hoisted
 * together with its body; an arrow function in a const at this place would make the first call
 * throw a ReferenceError.
 */
function keysOf(list: string): ReadonlySet<string> {
  // Holds full keys, so the same name can occur in several groups without a clash: chain gives
  // both titles.chain and buttons.chain in the second list. The same name twice within one group
  // leaves a single entry and raises no error. Upper and lower case count as different, so
  // titles.DerivationPath and buttons.derivationPath must be written exactly as in the tables.
  // Iterating the set follows the order of the list.
  const keys = new Set<string>();
  // Local to the call, so each list starts without a prefix. The first list ends within
  // termsAndConditionsInfoModal; if this variable were shared, the second would begin with
  // termsAndConditionsInfoModal.slogan instead of slogan. Within a list the prefix stays until the
  // next heading, however many lines lie between. A new text without a group therefore has to go
  // above the first heading, and a text of a group anywhere between its heading and the next one.
  let group = '';
  // Any run of blanks and line breaks separates two names, so the layout of the lists has no
  // meaning and is there for the reader. The lists begin and end with a line break, which trim()
  // removes; otherwise the split would return an empty string at both ends, and the second list
  // would gain the keys "" and "appFeatures.". All that stands between the backticks is read as
  // names, so a comment written inside a list would be added word by word as keys.
  for (const name of list.trim().split(/\s+/)) {
    // Only a colon at the very end marks a heading. With a blank before it, "titles :" would add
    // titles as a key and then set the prefix to a lone dot. The colon becomes the dot that joins
    // group and name, so "errors:" followed by chainMismatch.title gives
    // errors.chainMismatch.title; the inner dot is copied as it is. A heading drops the previous
    // group instead of going below it, and a group may be opened a second time further down, which
    // simply adds more keys to it.
    if (name.endsWith(':')) group = name.replace(':', '.');
    else keys.add(group + name);
  }
  // Contains the texts but not the groups: has('filters.alphaAtoZ') is true for the first list,
  // while has('filters') is false. A plural form is an entry of its own, so nft_plural has to be
  // listed beside nft; nothing here derives one from the other. The names are not compared with
  // any table either, so a misspelt one becomes a key that matches no text. The return type hides
  // add and delete from callers at compile time, but does not freeze the set.
  return keys;
}
