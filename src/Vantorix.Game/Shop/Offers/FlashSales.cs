namespace Vantorix.Game;

/// <summary>A running flash sale. <see cref="Fits"/> returns whether it is useful for a ship.</summary>
public sealed record FlashOffer(string Picture, DateTime Ends, Action Open, Func<int, bool> Fits);

/// <summary>
/// Short sales of something that the player lacks: gold, crystals, ship pieces, evolve stones or pieces of a skin. Each
/// can be opened again until it ends; then its kind pauses for some days.
/// </summary>
public static class FlashSales
{
    const string SkinStateKey = "FlashSkinShow";
    const int SecondsBetweenSales = 1800;
    const int ShortSaleSeconds = 1200;
    const int LongSaleSeconds = 1800;
    const int LargeGold = 120_000;
    const int LargeCrystals = 30;

    /// <summary>A kind of sale: its storage keys, its duration, and the days until it may start again.</summary>
    sealed record Kind(string StateKey, string EndKey, string RestKey, int Seconds, int RestDays)
    {
        public int State
        {
            get => SavedValues.GetInt(StateKey);
            set => SavedValues.SetInt(StateKey, value);
        }
        public DateTime End => PlayerState.ReadTimestamp(EndKey, Now);
        public Func<bool> IsUseful { private get; init; } = static () => true;
        public bool IsRunning => State != 0 && End > Now && IsUseful();
    }

    static readonly Kind Gold = new(
        "FlashGoldShow",
        SaveKeys.GoldFlashSaleEnd,
        SaveKeys.GoldFlashSaleCooldownEnd,
        ShortSaleSeconds,
        1
    );
    static readonly Kind Crystals = new(
        "FlashCrystalShow",
        SaveKeys.CrystalFlashSaleEnd,
        SaveKeys.CrystalFlashSaleCooldownEnd,
        ShortSaleSeconds,
        2
    );
    static readonly Kind Pieces = new(
        "FlashPieceShow",
        SaveKeys.PieceFlashSaleEnd,
        SaveKeys.PieceFlashSaleCooldownEnd,
        LongSaleSeconds,
        4
    );

    /// <summary>The skin whose pieces are on offer.</summary>
    public static WeeklySaleSkin OfferedSkin;

    static DateTime Now => TrustedTime.Instance.Now;

    static Kind Stones(int kind) =>
        new(
            "FlashStoneShow" + kind,
            SaveKeys.StoneFlashSaleEnd + kind,
            SaveKeys.StoneFlashSaleCooldownEnd + kind,
            LongSaleSeconds,
            5
        );

    /// <summary>Ends early if the player gets the last pieces in another way.</summary>
    static Kind Skin(WeeklySaleSkin skin) =>
        new(
            SkinStateKey,
            SaveKeys.SkinFlashSaleEnd + (int)skin,
            SaveKeys.SkinFlashSaleCooldownEnd + (int)skin,
            LongSaleSeconds,
            6
        )
        {
            IsUseful = () => MatrixItem.Find(MatrixPieces.RewardOfSkin(skin)) is not { IsOwned: true },
        };

    public static void OfferGold(int gold, bool isShowNow) =>
        StartOrShowSale(Gold, gold <= LargeGold ? 1 : 2, static size => "flashgold" + size, isShowNow);

    /// <summary>Returns false if no sale is available.</summary>
    public static bool OfferCrystals(int crystal, bool isShowNow) =>
        StartOrShowSale(Crystals, crystal <= LargeCrystals ? 1 : 2, static size => "flashcrystal" + size, isShowNow);

    public static void OfferPieces(bool isShowNow) => StartOrShowSale(Pieces, 1, static _ => "flashpiece", isShowNow);

    /// <summary>Accepts the kind of stone or the number of a ship, which are the same for ships 1 to 10.</summary>
    public static void OfferStones(int kind, bool isShowNow) =>
        StartOrShowSale(
            Stones(ShipPrices.StoneKind(kind)),
            1,
            _ => "flashstone" + ShipPrices.StoneKind(kind),
            isShowNow
        );

    public static void OfferSkinPieces(bool isShowNow)
    {
        if (OfferedSkin != 0)
            StartOrShowSale(Skin(OfferedSkin), (int)OfferedSkin, static _ => "flashskin", isShowNow);
    }

    /// <summary>Starts a sale of skin pieces after the player has looked at a skin and moved on.</summary>
    public static void OfferPiecesOfViewedSkin(int ship, int skin)
    {
        OfferedSkin = SkinWorthOffering(ship, skin);
        OfferSkinPieces(false);
    }

    /// <summary>
    /// Returns the skin if the player has more than a third of its pieces and lacks more than three. Otherwise returns
    /// 0.
    /// </summary>
    public static WeeklySaleSkin SkinWorthOffering(int ship, int skin)
    {
        if (
            !Enum.TryParse($"SKIN{ship}_{skin}", out WeeklySaleSkin sale)
            || sale == WeeklySaleSkin.SKIN10_5
            || MatrixItem.Find(MatrixPieces.RewardOfSkin(sale)) is not { IsOwned: false } item
        )
            return 0;
        int missing = item.Pieces - item.CollectedPieces;
        return missing > 3 && item.CollectedPieces > item.Pieces / 3 ? sale : 0;
    }

    /// <summary>
    /// Starts a sale, unless its kind is pausing or another one has started lately. It only appears in the list of
    /// offers, because a player who has just said no should not be asked again.
    /// </summary>
    static bool StartOrShowSale(Kind kind, int state, Func<int, string> sku, bool isShowNow)
    {
        if (ProtectedData.Get(SaveKeys.CampaignLevel) < GameState.PvpUnlockLevel)
            return false;
        if (!kind.IsRunning)
        {
            if (
                isShowNow
                || PlayerState.ReadTimestamp(kind.RestKey, Now) > Now
                || PlayerState.ReadTimestamp(SaveKeys.FlashSaleCooldownEnd, Now) > Now
                || !OfferPacing.CanAddOffer(ProductCatalog.Find(sku(state))?.PriceInCents ?? 0)
            )
                return false;
            PlayerState.WriteTimestamp(kind.RestKey, Now.AddDays(kind.RestDays));
            PlayerState.WriteTimestamp(SaveKeys.FlashSaleCooldownEnd, Now.AddSeconds(SecondsBetweenSales));
            PlayerState.WriteTimestamp(kind.EndKey, Now.AddSeconds(kind.Seconds));
            kind.State = state;
        }
        if (isShowNow)
            OfferPopup.Show(new Offer(sku(kind.State)) { Ends = kind.End, OnBought = () => kind.State = 0 });
        return true;
    }

    /// <summary>Returns the sales that can be opened again.</summary>
    public static IEnumerable<FlashOffer> RunningSales()
    {
        const int ShipOfPieces = 10;
        WeeklySaleSkin skin = (WeeklySaleSkin)SavedValues.GetInt(SkinStateKey);
        (Kind Kind, string Picture, Action Open, Func<int, bool> Fits)[] all =
        [
            (Gold, "icons/gold-pile", static () => OfferGold(0, true), static _ => false),
            (Crystals, "icons/crystal-pile", static () => OfferCrystals(0, true), static _ => false),
            (Pieces, "icons/piece", static () => OfferPieces(true), static ship => ship == ShipOfPieces),
            .. Enumerable
                .Range(1, 10)
                .Select(static kind =>
                    (
                        Stones(kind),
                        $"icons/stone-{kind:D2}",
                        (Action)(() => OfferStones(kind, true)),
                        (Func<int, bool>)(ship => ShipPrices.StoneKind(ship) == kind)
                    )
                ),
            (
                Skin(skin),
                "icons/random-ship",
                () =>
                {
                    OfferedSkin = skin;
                    OfferSkinPieces(true);
                },
                ship => skin.ToString().StartsWith($"SKIN{ship}_", StringComparison.Ordinal)
            ),
        ];
        return all.Where(static sale => sale.Kind.IsRunning)
            .Select(static sale => new FlashOffer(sale.Picture, sale.Kind.End, sale.Open, sale.Fits));
    }
}
