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

    // Gold and crystals have a small and a large pack. The large one is for players who lack more than this.
    const int SmallPack = 1;
    const int LargePack = 2;
    const int MaxGoldForSmallPack = 120_000;
    const int MaxCrystalsForSmallPack = 30;

    const int StoneKindCount = 10;

    /// <summary>A kind of sale: its three storage keys, its duration, and the days until it may start again.</summary>
    sealed record Kind(string StateKey, string EndKey, string RestKey, int Seconds, int RestDays)
    {
        /// <summary>What is on sale: the number of a pack or of a skin. 0 once it was bought.</summary>
        public int State
        {
            get => SavedValues.GetInt(StateKey);
            set => SavedValues.SetInt(StateKey, value);
        }

        public DateTime End => Counters.ReadTimestamp(EndKey, Now);

        /// <summary>Whether the player still needs the goods. Otherwise the sale ends early.</summary>
        public Func<bool> IsUseful { private get; init; } = static () => true;

        public bool IsRunning => State != 0 && End > Now && IsUseful();
    }

    static readonly Kind Gold = new(
        "FlashGoldShow",
        SaveKeys.GoldFlashSaleEnd,
        SaveKeys.GoldFlashSaleCooldownEnd,
        ShortSaleSeconds,
        RestDays: 1
    );
    static readonly Kind Crystals = new(
        "FlashCrystalShow",
        SaveKeys.CrystalFlashSaleEnd,
        SaveKeys.CrystalFlashSaleCooldownEnd,
        ShortSaleSeconds,
        RestDays: 2
    );
    static readonly Kind Pieces = new(
        "FlashPieceShow",
        SaveKeys.PieceFlashSaleEnd,
        SaveKeys.PieceFlashSaleCooldownEnd,
        LongSaleSeconds,
        RestDays: 4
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
            RestDays: 5
        );

    static Kind Skin(WeeklySaleSkin skin) =>
        new(
            SkinStateKey,
            SaveKeys.SkinFlashSaleEnd + (int)skin,
            SaveKeys.SkinFlashSaleCooldownEnd + (int)skin,
            LongSaleSeconds,
            RestDays: 6
        )
        {
            IsUseful = () => MatrixItem.Find(MatrixPieces.RewardOfSkin(skin)) is not { IsOwned: true },
        };

    // The following methods start a sale or, with isShowNow, open the one that is running.

    public static void OfferGold(int missing, bool isShowNow)
    {
        int pack = missing <= MaxGoldForSmallPack ? SmallPack : LargePack;
        StartOrShowSale(Gold, pack, static number => "flashgold" + number, isShowNow);
    }

    /// <summary>Returns false if no sale is available.</summary>
    public static bool OfferCrystals(int missing, bool isShowNow)
    {
        int pack = missing <= MaxCrystalsForSmallPack ? SmallPack : LargePack;
        return StartOrShowSale(Crystals, pack, static number => "flashcrystal" + number, isShowNow);
    }

    public static void OfferPieces(bool isShowNow) => StartOrShowSale(Pieces, 1, static _ => "flashpiece", isShowNow);

    /// <param name="kindOrShip">The kind of stone, or a ship that uses it. For ships 1 to 10, it is the same.</param>
    public static void OfferStones(int kindOrShip, bool isShowNow)
    {
        int kind = ShipPrices.StoneKind(kindOrShip);
        StartOrShowSale(Stones(kind), 1, _ => "flashstone" + kind, isShowNow);
    }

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

    /// <param name="state">What a new sale offers, see <see cref="Kind.State"/>.</param>
    /// <param name="sku">Returns the product for a state.</param>
    /// <returns>Whether the sale is running.</returns>
    static bool StartOrShowSale(Kind kind, int state, Func<int, string> sku, bool isShowNow)
    {
        if (ProtectedData.Get(SaveKeys.CampaignLevel) < GameState.PvpUnlockLevel)
            return false;
        if (!kind.IsRunning && (isShowNow || !TryStartSale(kind, state, sku(state))))
            return false;
        if (isShowNow)
            OfferPopup.Show(new Offer(sku(kind.State)) { Ends = kind.End, OnBought = () => kind.State = 0 });
        return true;
    }

    /// <summary>
    /// Starts a sale, unless its kind is pausing or another one has started lately. It only appears in the list of
    /// offers, because a player who has just said no should not be asked again.
    /// </summary>
    static bool TryStartSale(Kind kind, int state, string sku)
    {
        bool isPausing =
            Counters.ReadTimestamp(kind.RestKey, Now) > Now
            || Counters.ReadTimestamp(SaveKeys.FlashSaleCooldownEnd, Now) > Now;
        if (isPausing || !OfferPacing.CanAddOffer(ProductCatalog.Find(sku)?.PriceInCents ?? 0))
            return false;
        Counters.WriteTimestamp(kind.RestKey, Now.AddDays(kind.RestDays));
        Counters.WriteTimestamp(SaveKeys.FlashSaleCooldownEnd, Now.AddSeconds(SecondsBetweenSales));
        Counters.WriteTimestamp(kind.EndKey, Now.AddSeconds(kind.Seconds));
        kind.State = state;
        return true;
    }

    /// <summary>Returns the sales that can be opened again.</summary>
    public static IEnumerable<FlashOffer> RunningSales()
    {
        const int ShipOfPieces = 10;
        if (Gold.IsRunning)
            yield return new("icons/gold-pile", Gold.End, static () => OfferGold(0, true), static _ => false);
        if (Crystals.IsRunning)
            yield return new(
                "icons/crystal-pile",
                Crystals.End,
                static () => OfferCrystals(0, true),
                static _ => false
            );
        if (Pieces.IsRunning)
            yield return new(
                "icons/piece",
                Pieces.End,
                static () => OfferPieces(true),
                static ship => ship == ShipOfPieces
            );
        foreach (int kind in Enumerable.Range(1, StoneKindCount))
        {
            if (Stones(kind).IsRunning)
                yield return new(
                    $"icons/stone-{kind:D2}",
                    Stones(kind).End,
                    () => OfferStones(kind, true),
                    ship => ShipPrices.StoneKind(ship) == kind
                );
        }
        WeeklySaleSkin skin = (WeeklySaleSkin)SavedValues.GetInt(SkinStateKey);
        if (Skin(skin).IsRunning)
            yield return new(
                "icons/random-ship",
                Skin(skin).End,
                () =>
                {
                    OfferedSkin = skin;
                    OfferSkinPieces(true);
                },
                ship => skin.ToString().StartsWith($"SKIN{ship}_", StringComparison.Ordinal)
            );
    }
}
