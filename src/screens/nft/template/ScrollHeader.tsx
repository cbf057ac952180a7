import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FormIcon } from '@/components/Icons/FormIcon';
import { ShareIcon } from '@/components/Icons/ShareIcon';
import { imageSources } from '@/components/nft/media';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { CircleButtonIcon } from '@/components/UI/CircleButtonIcon';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { useShare } from '@/hooks/useShare';
import { creatorText, MAX_PARAGRAPH_LENGTH } from '@/lib/creatorText';
import { getSignificantDecimalPlaces } from '@/lib/numbers/decimalPlaces';
import { displayNumberAsCurrency } from '@/lib/numbers/display';
import { CURRENCY_DECIMAL_PLACES } from '@/lib/numbers/values';
import { target } from '@/platform/target';
import { useSelector } from '@/store/hooks';
import { hasPricesSelector } from '@/store/selectors/dataAvailability';
import { marketTokenBySymbolAndContractSelector } from '@/store/selectors/marketTokens';
import { nftActiveAssetSelector, nftActiveTemplateSelector } from '@/store/selectors/nft';
import { currentCurrencySelector } from '@/store/selectors/settings';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NftTemplateRecord } from '@/types/nft';
import type { NFTTemplateScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { marketUrl } from '../marketLinks';
import { prepareNFTItem } from '../prepareNFTItem';
import { priceAmount, priceText } from '../templatePrice';

interface Props {
  /** Whether the sheet is open. */
  isModalOpened: boolean;
  /** Opens the sheet. */
  openModal: () => void;
  openSelectAssetModal: () => void;
}

/** The top of the sheet, which is the only visible part of it until the user opens it. */
export function ScrollHeader({ isModalOpened, openModal, openSelectAssetModal }: Props) {
  const translate = useTranslation();
  const navigation = useNavigation<NFTTemplateScreenProps<'NFTTemplateMain'>['navigation']>();
  const { share } = useShare();
  const { template_id, immutable_data, collection, price } = useSelector(nftActiveTemplateSelector);
  const asset = useSelector(nftActiveAssetSelector);
  const { asset_id } = asset;
  const title = creatorText(immutable_data?.name);
  // On iPhones NFTs can be sent only from the home screen.
  const canShareAndSend = target !== 'ios';

  // The description is shortened again when the sheet closes: only an open one has room for it.
  const [isUnfolded, setUnfolded] = useState(false);
  const [wasOpened, setWasOpened] = useState(isModalOpened);
  if (wasOpened !== isModalOpened) {
    setWasOpened(isModalOpened);
    if (!isModalOpened) setUnfolded(false);
  }

  function send() {
    if (!asset_id) return;
    const item = prepareNFTItem({ ...asset, asset_id });
    navigation.navigate(EScreens.SendNFT, { item, fromTemplateScreen: true });
  }

  return (
    <View style={styles.header}>
      <View style={styles.row}>
        <View style={styles.rest}>
          <Text role="heading" numberOfLines={isUnfolded ? undefined : 1} style={styles.title}>
            {title}
          </Text>
          <PriceLine price={price} />
        </View>
        {canShareAndSend && collection && template_id ? (
          <CircleButtonIcon
            size={35}
            icon={<ShareIcon size={24} color={Colors.white} />}
            onPress={() =>
              share({
                message: marketUrl(collection.collection_name, template_id),
                dialogTitle: title,
              })
            }
            accessibilityLabel={translate('media.share')}
            style={styles.round}
          />
        ) : null}
      </View>
      {immutable_data?.desc ? (
        <PressArea
          aria-expanded={isUnfolded}
          onPress={() => {
            setUnfolded(!isUnfolded);
            if (!isUnfolded) openModal();
          }}
        >
          <Text numberOfLines={isUnfolded ? undefined : 1} style={styles.description}>
            {creatorText(immutable_data.desc, MAX_PARAGRAPH_LENGTH)}
          </Text>
        </PressArea>
      ) : null}
      <View style={styles.row}>
        <ImageWithPreloader {...imageSources(collection?.img, 80)} imageStyle={styles.collection} />
        <View style={styles.rest}>
          <Text style={styles.caption}>{translate('titles.assetId')}</Text>
          <Text numberOfLines={1} style={styles.assetId} testID="NFTTemplate-AssetId">
            {asset_id}
          </Text>
        </View>
        <CircleButtonIcon
          size={35}
          icon={<FormIcon />}
          onPress={openSelectAssetModal}
          accessibilityLabel={translate('titles.selectAsset')}
          style={styles.round}
        />
      </View>
      {canShareAndSend && (
        <Button
          title={translate('buttons.sendItem')}
          theme={EButtonTheme.light}
          onPress={send}
          disabled={!asset_id || !template_id}
        />
      )}
    </View>
  );
}

function PriceLine({ price }: Pick<NftTemplateRecord, 'price'>) {
  const { token_symbol = '', token_contract = '' } = price?.token ?? {};
  const token = useSelector(marketTokenBySymbolAndContractSelector(token_symbol, token_contract));
  const currency = useSelector(currentCurrencySelector);
  const hasPrices = useSelector(hasPricesSelector);
  const number = priceAmount(price) * (token?.price ?? 0);
  const precision = getSignificantDecimalPlaces(number, CURRENCY_DECIMAL_PLACES);
  const worth = displayNumberAsCurrency({ number, precision, currency, trimMantissa: true });
  return (
    <Text numberOfLines={1} style={styles.price} testID="NFTTemplate-Price">
      {priceText(price)}
      {price !== undefined && <Text style={styles.value}>{hasPrices ? `  ~${worth}` : '  —'}</Text>}
    </Text>
  );
}

const small = { fontSize: FontSize.small, lineHeight: LineHeight.medium };

const styles = StyleSheet.create({
  header: {
    gap: MetricsSizes.regular,
    paddingTop: MetricsSizes.medium,
    paddingBottom: MetricsSizes.extraTiny,
    paddingHorizontal: MetricsSizes.large,
    backgroundColor: Colors.aestheticBlack,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.regular },
  rest: { flex: 1 },
  title: {
    minHeight: 28,
    fontFamily: FontFamily.inter.bold,
    fontSize: FontSize.large,
    lineHeight: 28,
    color: Colors.white,
  },
  price: { ...small, fontFamily: FontFamily.inter.medium, color: Colors.white },
  value: { fontFamily: FontFamily.inter.normal, color: Colors.nickel },
  description: { ...small, color: Colors.philippineSilver },
  round: { backgroundColor: Colors.darkCharcoalGray },
  collection: { width: 48, height: 48, borderRadius: 24 },
  caption: { fontSize: FontSize.tiny, lineHeight: LineHeight.normal, color: Colors.nickel },
  assetId: {
    minHeight: LineHeight.medium,
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.medium,
    color: Colors.white,
  },
});
