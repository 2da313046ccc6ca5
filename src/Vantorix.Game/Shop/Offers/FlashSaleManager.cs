namespace Vantorix.Game;

/// <summary>A running flash sale. <see cref="Fits"/> returns whether it is useful for a ship.</summary>
public sealed record FlashOffer(string Picture, DateTime Ends, Action Open, Func<int, bool> Fits);

/// <summary>
/// Short sales of something that the player lacks: gold, crystals, ship pieces, evolve stones or pieces of a skin. Each
/// can be opened again until it ends; then its kind pauses for some days.
/// </summary>
public static class FlashSaleManager
{
    const string SkinStateKey = "FlashSkinShow";
    const int PauseSeconds = 1800;
    const int ShortSeconds = 1200;
    const int LongSeconds = 1800;
    const int LargeGold = 120_000;
    const int LargeCrystals = 30;

    /// <summary>A kind of sale: its storage keys, its duration, and the days until it may start again.</summary>
    sealed record Kind(string StateKey, string EndKey, string RestKey, int Seconds, int RestDays)
    {
        public int State
        {
            get => Prefs.GetInt(StateKey);
            set => Prefs.SetInt(StateKey, value);
        }
        public DateTime End => ItemManager.ReadTimestamp(EndKey, Now);
        public Func<bool> IsUseful { private get; init; } = static () => true;
        public bool IsRunning => State != 0 && End > Now && IsUseful();
    }

    static readonly Kind Gold = new(
        "FlashGoldShow",
        SaveKeys.FLASH_SALE_GOLD_TIME,
        SaveKeys.FLASH_SALE_GOLD_COOLDOWN,
        ShortSeconds,
        1
    );
    static readonly Kind Crystals = new(
        "FlashCrystalShow",
        SaveKeys.FLASH_SALE_CRYSTAL_TIME,
        SaveKeys.FLASH_SALE_CRYSTAL_COOLDOWN,
        ShortSeconds,
        2
    );
    static readonly Kind Pieces = new(
        "FlashPieceShow",
        SaveKeys.FLASH_SALE_PIECE_TIME,
        SaveKeys.FLASH_SALE_PIECE_COOLDOWN,
        LongSeconds,
        4
    );

    /// <summary>The skin whose pieces are on offer.</summary>
    public static SkinMatrixSale currentSkinFlash;

    static DateTime Now => TrustedTime.Instance.Now;

    static Kind Stones(int kind) =>
        new(
            "FlashStoneShow" + kind,
            SaveKeys.FLASH_SALE_STONE_TIME + kind,
            SaveKeys.FLASH_SALE_STONE_COOLDOWN + kind,
            LongSeconds,
            5
        );

    /// <summary>Ends early if the player gets the last pieces in another way.</summary>
    static Kind Skin(SkinMatrixSale skin) =>
        new(
            SkinStateKey,
            SaveKeys.FLASH_SALE_SKIN_TIME + (int)skin,
            SaveKeys.FLASH_SALE_SKIN_COOLDOWN + (int)skin,
            LongSeconds,
            6
        )
        {
            IsUseful = () => MatrixItem.Find(MatrixPieces.IdOf(skin)) is not { IsOwned: true },
        };

    public static void ShowGoldFlashSale(int gold, bool isShowNow) =>
        Open(Gold, gold <= LargeGold ? 1 : 2, static size => "flashgold" + size, isShowNow);

    /// <summary>Returns false if no sale is available.</summary>
    public static bool ShowCrystalFlashSale(int crystal, bool isShowNow) =>
        Open(Crystals, crystal <= LargeCrystals ? 1 : 2, static size => "flashcrystal" + size, isShowNow);

    public static void ShowPieceFlashSale(bool isShowNow) => Open(Pieces, 1, static _ => "flashpiece", isShowNow);

    /// <summary>Accepts the kind of stone or the number of a ship, which are the same for ships 1 to 10.</summary>
    public static void ShowStoneFlashSale(int kind, bool isShowNow) =>
        Open(Stones(ShipPrices.StoneKind(kind)), 1, _ => "flashstone" + ShipPrices.StoneKind(kind), isShowNow);

    public static void ShowSkinFlashSale(bool isShowNow)
    {
        if (currentSkinFlash != 0)
            Open(Skin(currentSkinFlash), (int)currentSkinFlash, static _ => "flashskin", isShowNow);
    }

    /// <summary>Starts a sale of skin pieces after the player has looked at a skin and moved on.</summary>
    public static void OfferSkin(int ship, int skin)
    {
        currentSkinFlash = GetSkinFlashSale(ship, skin);
        ShowSkinFlashSale(false);
    }

    /// <summary>
    /// Returns the skin if the player has more than a third of its pieces and lacks more than three. Otherwise returns
    /// 0.
    /// </summary>
    public static SkinMatrixSale GetSkinFlashSale(int ship, int skin)
    {
        if (
            !Enum.TryParse($"SKIN{ship}_{skin}", out SkinMatrixSale sale)
            || sale == SkinMatrixSale.SKIN10_5
            || MatrixItem.Find(MatrixPieces.IdOf(sale)) is not { IsOwned: false } item
        )
            return 0;
        int missing = item.Pieces - item.Collected;
        return missing > 3 && item.Collected > item.Pieces / 3 ? sale : 0;
    }

    /// <summary>
    /// Starts a sale, unless its kind is pausing or another one has started lately. It only appears in the list of
    /// offers, because a player who has just said no should not be asked again.
    /// </summary>
    static bool Open(Kind kind, int state, Func<int, string> sku, bool isShowNow)
    {
        if (DecodeData.Get(SaveKeys.LEVEL) < GAMESTATE.LEVEL_PVP_UNLOCK)
            return false;
        if (!kind.IsRunning)
        {
            if (
                isShowNow
                || ItemManager.ReadTimestamp(kind.RestKey, Now) > Now
                || ItemManager.ReadTimestamp(SaveKeys.FLASH_SALE_COOLDOWN, Now) > Now
                || !OfferPacing.CanAddOffer(ProductCatalog.Find(sku(state))?.Price ?? 0)
            )
                return false;
            ItemManager.WriteTimestamp(kind.RestKey, Now.AddDays(kind.RestDays));
            ItemManager.WriteTimestamp(SaveKeys.FLASH_SALE_COOLDOWN, Now.AddSeconds(PauseSeconds));
            ItemManager.WriteTimestamp(kind.EndKey, Now.AddSeconds(kind.Seconds));
            kind.State = state;
        }
        if (isShowNow)
            UIOffer.Show(new Offer(sku(kind.State)) { Ends = kind.End, Bought = () => kind.State = 0 });
        return true;
    }

    /// <summary>Returns the sales that can be opened again.</summary>
    public static IEnumerable<FlashOffer> Running()
    {
        const int ShipOfPieces = 10;
        SkinMatrixSale skin = (SkinMatrixSale)Prefs.GetInt(SkinStateKey);
        (Kind Kind, string Picture, Action Open, Func<int, bool> Fits)[] all =
        [
            (Gold, "icons/gold-pile", static () => ShowGoldFlashSale(0, true), static _ => false),
            (Crystals, "icons/crystal-pile", static () => ShowCrystalFlashSale(0, true), static _ => false),
            (Pieces, "icons/piece", static () => ShowPieceFlashSale(true), static ship => ship == ShipOfPieces),
            .. Enumerable
                .Range(1, 10)
                .Select(static kind =>
                    (
                        Stones(kind),
                        $"icons/stone-{kind:D2}",
                        (Action)(() => ShowStoneFlashSale(kind, true)),
                        (Func<int, bool>)(ship => ShipPrices.StoneKind(ship) == kind)
                    )
                ),
            (
                Skin(skin),
                "icons/random-ship",
                () =>
                {
                    currentSkinFlash = skin;
                    ShowSkinFlashSale(true);
                },
                ship => skin.ToString().StartsWith($"SKIN{ship}_", StringComparison.Ordinal)
            ),
        ];
        return all.Where(static sale => sale.Kind.IsRunning)
            .Select(static sale => new FlashOffer(sale.Picture, sale.Kind.End, sale.Open, sale.Fits));
    }
}
