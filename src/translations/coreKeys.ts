/**
 * The keys that every table beside English holds. Arabic, Spanish and Turkish hold the others too;
 * elsewhere those are shown in English. Names stand below their group, the single texts first.
 */
const names = `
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
`;

/**
 * The generator runs once, when the module is loaded, and the Set takes all of its keys, so a
 * later lookup with has() parses nothing. The call may stand above keysOf because function
 * declarations are hoisted, but names is a const and must stay above this line, or loading fails
 * with a ReferenceError. A key listed twice is kept once, without notice. ReadonlySet guards only
 * at compile time: the object is an ordinary Set.
 */
export const coreKeys: ReadonlySet<string> = new Set(keysOf(names));

/**
 * Reads the list from left to right and yields one full key for each text, while a heading only
 * changes the prefix of what follows. So "filters: priceLowToHigh priceHighToLow" gives
 * filters.priceLowToHigh and filters.priceHighToLow. The keys have the same dotted form that
 * textsOf in checkTable.ts builds from a nested table. Nothing runs until the result is iterated,
 * and it can be iterated only once.
 */
function* keysOf(list: string) {
  // Empty until the first heading, so that agreement stays agreement. No later heading brings the
  // empty prefix back: a single text moved below "titles:" would become a key of that group. This
  // is why the single texts must come first.
  let group = '';
  // Line breaks and indentation only separate names, so the lines can be wrapped anew at will.
  // Without trim() the line break after the opening backtick would give an empty first name and
  // the one before the closing backtick an empty last name, which would add the keys "" and
  // "termsAndConditionsInfoModal.". A list of nothing but blanks would still give one empty key,
  // because splitting an empty string by this pattern returns one empty string.
  for (const name of list.trim().split(/\s+/)) {
    // The colon must touch the name: "titles:" sets the prefix "titles." and yields nothing
    // itself. The prefix is replaced, not extended, so groups do not nest in the list. A deeper
    // level is written into the name, as with sendAsset.Confirmation, which becomes
    // titles.sendAsset.Confirmation.
    if (name.endsWith(':')) group = name.replace(':', '.');
    else yield group + name;
  }
}
