import { chainSettings } from '@libs/chain-constants/chainSettings';
import type { BridgeCoin, BridgeCoinWallet } from './bridgeCoin';
import { Chains, Networks, Providers } from './enums';

export type WalletEntry = Pick<BridgeCoinWallet, 'chain' | 'network' | 'precision'> &
  Partial<BridgeCoinWallet>;

/** The data of a coin. `initializeCoins` adds the default values of missing members. */
export type CoinEntry = Pick<BridgeCoin, 'coin' | 'name' | 'xtokenPrecision'> &
  Partial<Omit<BridgeCoin, 'wallets'>> & { wallets?: WalletEntry[] };

function wallet(
  chain: Chains,
  network: Networks,
  precision: number,
  rest?: Partial<BridgeCoinWallet>,
): WalletEntry {
  return { chain, network, precision, ...rest };
}

/** ETH and MATIC have no contract. Their wallets have this address instead. */
const NATIVE_COIN = '0x0000000000000000000000000000000000000000';
// The wallets on the test network have the same contracts.
const USDC_CONTRACT = '0xA0B86991C6218B36C1D19D4A2E9EB0CE3606EB48';
const USDT_CONTRACT = '0xDAC17F958D2EE523A2206206994597C13D831EC7';
const PAXG_CONTRACT = '0x45804880De22913dAFE09f4980848ECE6EcbAf78';

/** Returns the coins for bridge, swap and lending, with their wallets for one Norvix network. */
export function coinRegistry(chainName: string): CoinEntry[] {
  const { sites, images, bridge } = chainSettings();
  const { tokenContracts, priceIds, assetIds } = bridge;
  const isMain = chainName === 'norvix';
  const isTest = chainName === 'norvix-test';
  // For any other chain name only USDT and HBAR have wallets.
  const walletsOf = (main: WalletEntry[], test: WalletEntry[] = []) => {
    if (isMain) return main;
    return isTest ? test : [];
  };

  return [
    {
      coin: 'NVX',
      name: 'NVX Network',
      xtokenSymbol: 'NVX',
      xtokenPrecision: 4,
      xtokenContract: 'eosio.token',
      allowSwap: true,
      allowBridge: isMain,
      allowLend: true,
      allowBorrow: true,
      coingeckoId: 'norvix',
      unifiedCryptoassetId: assetIds.NVX,
      image: `${sites.swap}/img/tokens/NVX.png`,
      wallets: walletsOf([
        wallet(Chains.EthereumMainnet, Networks.ERC20, 4, {
          wallet: 'NVX-ERC20',
          contract: tokenContracts['NVX-ERC20'],
        }),
        wallet(Chains.BinanceBEP20, Networks.BEP20, 4, {
          wallet: 'NVX-BEP20',
          contract: tokenContracts['NVX-BEP20'],
        }),
      ]),
    },
    {
      coin: 'USDC',
      name: 'USD Coin',
      xtokenPrecision: 6,
      allowSwap: true,
      allowBridge: true,
      allowLend: true,
      allowBorrow: true,
      coingeckoId: 'usd-coin',
      unifiedCryptoassetId: '3408',
      wallets: walletsOf(
        [
          wallet(Chains.EthereumMainnet, Networks.ERC20, 6, { contract: USDC_CONTRACT }),
          wallet(Chains.StellarMainnet, Networks.XLM, 7, {
            wallet: 'USDC-XLM',
            hasWithdrawMemo: true,
          }),
        ],
        [
          wallet(Chains.EthereumSepolia, Networks.Sepolia, 6, { contract: USDC_CONTRACT }),
          wallet(Chains.StellarTestnet, Networks.XLM, 7, {
            wallet: 'USDC-XLM',
            hasWithdrawMemo: true,
          }),
        ],
      ),
    },
    {
      coin: 'ZRD',
      name: 'Tavro DAO',
      xtokenSymbol: 'QOR',
      xtokenPrecision: 8,
      allowSwap: true,
      allowBridge: true,
      allowLend: true,
      allowBorrow: true,
      coingeckoId: 'tavro',
      unifiedCryptoassetId: assetIds.ZRD,
      wallets: walletsOf([
        wallet(Chains.TavroL2Mainnet, Networks.TAVROL2, 8, {
          wallet: 'ZRD-TAVROL2',
          contract: tokenContracts['ZRD-TAVROL2'],
          provider: Providers.TAVROL2,
        }),
      ]),
    },
    {
      coin: 'TAVRO',
      name: 'Tavro Blockchain',
      xtokenSymbol: 'TAVRO',
      xtokenPrecision: 8,
      allowSwap: true,
      allowBridge: true,
      coingeckoId: 'tavro-blockchain',
      unifiedCryptoassetId: assetIds.TAVRO,
      wallets: walletsOf(
        [
          wallet(Chains.TavroCMainnet, Networks.EVM, 18, {
            contract: '',
            provider: Providers.TAVRO,
          }),
          wallet(Chains.EthereumMainnet, Networks.ERC20, 18, {
            wallet: 'TAVRO-ERC20',
            contract: '',
          }),
        ],
        [
          wallet(Chains.TavroCTestnet, Networks.EVM, 18, {
            contract: '',
            provider: Providers.TAVRO,
          }),
        ],
      ),
    },
    {
      coin: 'BTC',
      name: 'Bitcoin',
      xtokenPrecision: 8,
      allowSwap: true,
      allowBridge: true,
      allowLend: true,
      allowBorrow: true,
      coingeckoId: 'bitcoin',
      unifiedCryptoassetId: '1',
      wallets: walletsOf(
        [wallet(Chains.BitcoinMainnet, Networks.Mainnet, 8)],
        [wallet(Chains.BitcoinTestnet, Networks.Testnet, 8)],
      ),
    },
    {
      coin: 'ETH',
      name: 'Ethereum',
      xtokenPrecision: 8,
      allowSwap: true,
      allowBridge: true,
      allowLend: true,
      allowBorrow: true,
      coingeckoId: 'ethereum',
      unifiedCryptoassetId: '1027',
      wallets: walletsOf(
        [wallet(Chains.EthereumMainnet, Networks.Mainnet, 18, { contract: NATIVE_COIN })],
        [wallet(Chains.EthereumSepolia, Networks.Sepolia, 18, { contract: NATIVE_COIN })],
      ),
    },
    {
      coin: 'BRIM',
      name: 'BRIM Protocol',
      xtokenSymbol: 'BRIM',
      xtokenPrecision: 4,
      xtokenContract: 'brim.token',
      allowSwap: true,
      coingeckoId: 'norvix-brim',
      unifiedCryptoassetId: assetIds.BRIM,
    },
    {
      coin: 'USDT',
      name: 'Tether',
      xtokenPrecision: 6,
      allowSwap: true,
      allowBridge: true,
      coingeckoId: 'tether',
      unifiedCryptoassetId: '825',
      wallets: isMain
        ? [wallet(Chains.EthereumMainnet, Networks.ERC20, 6, { contract: USDT_CONTRACT })]
        : [wallet(Chains.EthereumSepolia, Networks.Sepolia, 6, { contract: USDT_CONTRACT })],
    },
    {
      coin: 'TUSD',
      name: 'TrueUSD',
      xtokenPrecision: 6,
      coingeckoId: 'true-usd',
      unifiedCryptoassetId: '2563',
    },
    {
      coin: 'EUROC',
      name: 'Euro Coin',
      xtokenPrecision: 6,
      allowBridge: isMain,
      coingeckoId: 'euro-coin',
      unifiedCryptoassetId: '20641',
      image: images.logoEuroCoin,
      wallets: walletsOf([
        wallet(Chains.EthereumMainnet, Networks.ERC20, 6, {
          symbol: 'EUROC-ERC20',
          contract: '0x1aBaEA1f7C830bD89Acc67eC4af516284b1bC33c',
        }),
      ]),
    },
    {
      coin: 'XDC',
      name: 'XDC Network',
      xtokenSymbol: 'XDC',
      xtokenPrecision: 4,
      allowBridge: isMain,
      coingeckoId: 'xdce-crowd-sale',
      unifiedCryptoassetId: '2634',
      wallets: walletsOf([wallet(Chains.XDCMainnet, Networks.Mainnet, 18, { contract: '' })]),
    },
    {
      coin: 'PAX',
      name: 'Paxos Dollar',
      xtokenPrecision: 6,
      allowBridge: isMain,
      coingeckoId: 'paxos-standard',
      unifiedCryptoassetId: '3330',
      wallets: walletsOf([
        wallet(Chains.EthereumMainnet, Networks.ERC20, 18, {
          contract: '0x8E870D67F660D95d5be530380D0eC0bd388289E1',
        }),
      ]),
    },
    {
      coin: 'PAXG',
      name: 'Paxos Gold',
      xtokenPrecision: 8,
      allowBridge: true,
      coingeckoId: 'pax-gold',
      unifiedCryptoassetId: '4705',
      wallets: walletsOf(
        [wallet(Chains.EthereumMainnet, Networks.ERC20, 18, { contract: PAXG_CONTRACT })],
        [wallet(Chains.EthereumSepolia, Networks.Sepolia, 18, { contract: PAXG_CONTRACT })],
      ),
    },
    {
      coin: 'STRX',
      name: 'Storex',
      xtokenSymbol: 'STRX',
      xtokenPrecision: 4,
      xtokenContract: 'storex',
      coingeckoId: priceIds.STRX,
    },
    {
      coin: 'MINT',
      name: 'Mint',
      xtokenSymbol: 'MINT',
      xtokenPrecision: 4,
      xtokenContract: 'norvixmint',
    },
    {
      coin: 'SNIPS',
      name: 'Snipcoins',
      xtokenSymbol: 'SNIPS',
      xtokenPrecision: 4,
      xtokenContract: 'snipcoins',
      allowSwap: isMain,
    },
    {
      coin: 'UNI',
      name: 'Uniswap',
      xtokenPrecision: 6,
      coingeckoId: 'uniswap',
      unifiedCryptoassetId: '7083',
    },
    {
      coin: '1INCH',
      name: '1INCH',
      xtokenSymbol: 'XINCH',
      xtokenPrecision: 6,
      coingeckoId: '1inch',
      unifiedCryptoassetId: '8104',
      image: `${sites.norvix}/images/tokens/xtokensXINCH.png`,
      wallets: walletsOf([
        wallet(Chains.EthereumMainnet, Networks.ERC20, 18, {
          contract: '0x111111111117dC0aa78b770fA6A738034120C302',
        }),
      ]),
    },
    {
      coin: 'LINK',
      name: 'Chainlink',
      xtokenPrecision: 6,
      coingeckoId: 'chainlink',
      unifiedCryptoassetId: '1975',
      wallets: walletsOf([
        wallet(Chains.EthereumMainnet, Networks.ERC20, 18, {
          contract: '0x514910771AF9Ca656af840dff83E8264EcF986CA',
        }),
      ]),
    },
    {
      coin: 'LTC',
      name: 'Litecoin',
      xtokenPrecision: 8,
      allowSwap: isMain,
      allowBridge: true,
      coingeckoId: 'litecoin',
      unifiedCryptoassetId: '2',
      wallets: walletsOf(
        [wallet(Chains.LitecoinMainnet, Networks.Mainnet, 8)],
        [wallet(Chains.LitecoinTestnet, Networks.Testnet, 8)],
      ),
    },
    {
      coin: 'PYUSD',
      name: 'PayPal USD',
      xtokenPrecision: 6,
      allowBridge: isMain,
      coingeckoId: 'paypal-usd',
      unifiedCryptoassetId: '27772',
      wallets: walletsOf([wallet(Chains.EthereumMainnet, Networks.ERC20, 6)]),
    },
    {
      coin: 'BCH',
      name: 'Bitcoin Cash',
      xtokenPrecision: 8,
      coingeckoId: 'bitcoin-cash',
      unifiedCryptoassetId: '1831',
    },
    {
      coin: 'LUNR',
      name: 'LunarCrush',
      xtokenPrecision: 4,
      allowSwap: true,
      allowBridge: true,
      coingeckoId: priceIds.LUNR,
      unifiedCryptoassetId: assetIds.LUNR,
      wallets: walletsOf([wallet(Chains.EthereumMainnet, Networks.ERC20, 4)]),
    },
    {
      coin: 'XLM',
      name: 'Stellar',
      xtokenPrecision: 6,
      allowBridge: true,
      coingeckoId: 'stellar',
      unifiedCryptoassetId: '512',
      wallets: walletsOf(
        [wallet(Chains.StellarMainnet, Networks.Mainnet, 7, { hasWithdrawMemo: true })],
        [wallet(Chains.StellarTestnet, Networks.Testnet, 7, { hasWithdrawMemo: true })],
      ),
    },
    {
      coin: 'SENSE',
      name: 'Sense',
      xtokenPrecision: 4,
      xtokenContract: 'sense',
      coingeckoId: priceIds.SENSE,
    },
    {
      coin: 'DOT',
      name: 'Polkadot',
      xtokenPrecision: 8,
      coingeckoId: 'polkadot',
      unifiedCryptoassetId: '6636',
      wallets: walletsOf([wallet(Chains.PolkadotMainnet, Networks.Mainnet, 10)]),
    },
    {
      coin: 'BNB',
      name: 'Binance Coin',
      xtokenPrecision: 8,
      allowSwap: true,
      coingeckoId: 'binancecoin',
      unifiedCryptoassetId: '1839',
    },
    {
      coin: 'BUSD',
      name: 'Binance USD',
      xtokenPrecision: 6,
      coingeckoId: 'binance-usd',
      unifiedCryptoassetId: '4687',
    },
    {
      coin: 'EOS',
      name: 'EOS',
      xtokenPrecision: 4,
      allowSwap: true,
      allowBridge: true,
      coingeckoId: 'eos',
      unifiedCryptoassetId: '1765',
      wallets: walletsOf(
        [wallet(Chains.EosMainnet, Networks.Mainnet, 4, { hasWithdrawMemo: true })],
        [wallet(Chains.EosTestnet, Networks.Testnet, 4, { hasWithdrawMemo: true })],
      ),
    },
    {
      coin: 'DOGE',
      name: 'Dogecoin',
      xtokenPrecision: 6,
      allowSwap: isMain,
      allowBridge: isMain,
      allowLend: true,
      allowBorrow: true,
      coingeckoId: 'dogecoin',
      unifiedCryptoassetId: '74',
      wallets: walletsOf([wallet(Chains.DogeMainnet, Networks.Mainnet, 8)]),
    },
    {
      coin: 'ADA',
      name: 'Cardano',
      xtokenPrecision: 6,
      allowSwap: isMain,
      allowBridge: isMain,
      coingeckoId: 'cardano',
      unifiedCryptoassetId: '2010',
      wallets: walletsOf([wallet(Chains.CardanoMainnet, Networks.Mainnet, 6)]),
    },
    {
      coin: 'LUNA',
      name: 'Terra',
      xtokenPrecision: 6,
      coingeckoId: 'terra-luna',
      unifiedCryptoassetId: '4172',
    },
    {
      coin: 'UST',
      name: 'TerraUSD',
      xtokenPrecision: 6,
      coingeckoId: 'terrausd',
      unifiedCryptoassetId: '7129',
      wallets: walletsOf([
        wallet(Chains.TerraMainnet, Networks.Mainnet, 6, { hasWithdrawMemo: true }),
      ]),
    },
    {
      coin: 'SOL',
      name: 'Solana',
      xtokenPrecision: 6,
      allowBridge: isMain,
      coingeckoId: 'solana',
      unifiedCryptoassetId: '5426',
      wallets: walletsOf([wallet(Chains.SolanaMainnet, Networks.Mainnet, 9)]),
    },
    {
      coin: 'XRP',
      name: 'Ripple',
      xtokenPrecision: 6,
      allowBridge: isMain,
      coingeckoId: 'ripple',
      unifiedCryptoassetId: '52',
      wallets: walletsOf([
        wallet(Chains.RippleMainnet, Networks.Mainnet, 6, { hasWithdrawMemo: true }),
      ]),
    },
    {
      coin: 'AVAX',
      name: 'Avalanche',
      xtokenPrecision: 9,
      coingeckoId: 'avalanche-2',
      unifiedCryptoassetId: '5805',
      wallets: walletsOf([wallet(Chains.AvalancheCChain, Networks.Mainnet, 9)]),
    },
    {
      coin: 'MATIC',
      name: 'Polygon',
      xtokenPrecision: 8,
      coingeckoId: 'matic-network',
      unifiedCryptoassetId: '3890',
      wallets: walletsOf([
        wallet(Chains.PolygonMainnet, Networks.Mainnet, 18, { contract: NATIVE_COIN }),
      ]),
    },
    {
      coin: 'QVB',
      name: 'Tavro Dollar',
      xtokenSymbol: 'QVB',
      xtokenPrecision: 6,
      xtokenContract: 'qvb.token',
      allowSwap: true,
    },
    {
      coin: 'VYQ',
      name: 'Tavro Dollar',
      xtokenSymbol: 'VYQ',
      xtokenPrecision: 6,
      xtokenContract: 'vyq.token',
    },
    {
      coin: 'HBAR',
      name: 'Hedera',
      xtokenPrecision: 6,
      allowBridge: true,
      coingeckoId: 'hedera-hashgraph',
      unifiedCryptoassetId: '4642',
      wallets: isTest
        ? [wallet(Chains.HederaTestnet, Networks.Testnet, 8, { hasWithdrawMemo: true })]
        : [wallet(Chains.HederaMainnet, Networks.Mainnet, 8, { hasWithdrawMemo: true })],
    },
  ];
}
