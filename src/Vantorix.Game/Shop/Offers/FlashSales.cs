namespace Vantorix.Game;

/// <summary>A running flash sale.</summary>
/// <param name="Fits">Returns whether the sale is useful for a ship, given by its number.</param>
public sealed record FlashOffer(string Picture, DateTime EndTime, Action Open, Func<int, bool> Fits);

/// <summary>
/// Short sales of something that the player lacks: gold, crystals, ship pieces, evolve stones or pieces of a skin. A
/// new sale only appears in the list of offers. The player can open it there until it ends. After that, there is no
/// sale of the same kind for some days.
/// </summary>
public static class FlashSales
{
    const string SkinStateKey = "FlashSkinShow";
    const int SecondsBetweenSales = 1800;
    const int ShortSaleSeconds = 1200;
    const int LongSaleSeconds = 1800;

    // Gold and crystals have a small and a large pack. The large one is for players who lack more than these amounts.
    const int SmallPack = 1;
    const int LargePack = 2;
    const int MaxGoldForSmallPack = 120_000;
    const int MaxCrystalsForSmallPack = 30;

    /// <summary>The pack number of everything that is sold in a single size.</summary>
    const int OnlyPack = 1;

    const int StoneKindCount = 10;

    /// <summary>A kind of sale.</summary>
    /// <param name="RestKey">Key of the time from which a sale of this kind may start again.</param>
    /// <param name="Seconds">How long a sale lasts.</param>
    /// <param name="RestDays">Days from the start of a sale until the next one of this kind may start.</param>
    /// <param name="GetSku">Returns the product for a value of <see cref="State"/>.</param>
    sealed record SaleKind(
        string StateKey,
        string EndKey,
        string RestKey,
        int Seconds,
        int RestDays,
        Func<int, string> GetSku
    )
    {
        /// <summary>What is on sale: the number of a pack or of a skin. 0 once it was bought.</summary>
        public int State
        {
            get => SavedValues.GetInt(StateKey);
            set => SavedValues.SetInt(StateKey, value);
        }

        public DateTime EndTime => Counters.ReadTimestamp(EndKey, Now);

        /// <summary>Whether the player still needs the goods. Otherwise the sale ends early.</summary>
        public Func<bool> IsUseful { private get; init; } = static () => true;

        public bool IsRunning => State != 0 && EndTime > Now && IsUseful();
    }

    static readonly SaleKind Gold = new(
        "FlashGoldShow",
        SaveKeys.GoldFlashSaleEnd,
        SaveKeys.GoldFlashSaleCooldownEnd,
        ShortSaleSeconds,
        RestDays: 1,
        static pack => "flashgold" + pack
    );
    static readonly SaleKind Crystals = new(
        "FlashCrystalShow",
        SaveKeys.CrystalFlashSaleEnd,
        SaveKeys.CrystalFlashSaleCooldownEnd,
        ShortSaleSeconds,
        RestDays: 2,
        static pack => "flashcrystal" + pack
    );
    static readonly SaleKind Pieces = new(
        "FlashPieceShow",
        SaveKeys.PieceFlashSaleEnd,
        SaveKeys.PieceFlashSaleCooldownEnd,
        LongSaleSeconds,
        RestDays: 4,
        static _ => "flashpiece"
    );

    /// <summary>The skin whose pieces are on offer.</summary>
    public static WeeklySaleSkin OfferedSkin;

    static DateTime Now => TrustedTime.Instance.Now;

    static SaleKind CreateStoneSale(int kind) =>
        new(
            "FlashStoneShow" + kind,
            SaveKeys.StoneFlashSaleEnd + kind,
            SaveKeys.StoneFlashSaleCooldownEnd + kind,
            LongSaleSeconds,
            RestDays: 5,
            _ => "flashstone" + kind
        );

    static SaleKind CreateSkinSale(WeeklySaleSkin skin) =>
        new(
            SkinStateKey,
            SaveKeys.SkinFlashSaleEnd + (int)skin,
            SaveKeys.SkinFlashSaleCooldownEnd + (int)skin,
            LongSaleSeconds,
            RestDays: 6,
            static _ => "flashskin"
        )
        {
            IsUseful = () => MatrixItem.Find(MatrixPieces.GetSkinReward(skin)) is not { IsOwned: true },
        };

    // The following methods start a sale, unless one of the same kind is already running.

    public static void OfferGold(int missing) =>
        EnsureRunning(Gold, missing <= MaxGoldForSmallPack ? SmallPack : LargePack);

    /// <summary>Returns whether a sale is running now.</summary>
    public static bool OfferCrystals(int missing) =>
        EnsureRunning(Crystals, missing <= MaxCrystalsForSmallPack ? SmallPack : LargePack);

    public static void OfferPieces() => EnsureRunning(Pieces, OnlyPack);

    /// <param name="kindOrShip">The kind of stone, or a ship that uses it. For ships 1 to 10, it is the same.</param>
    public static void OfferStones(int kindOrShip) =>
        EnsureRunning(CreateStoneSale(ShipPrices.GetStoneKind(kindOrShip)), OnlyPack);

    /// <summary>Starts a sale of skin pieces after the player has looked at a skin and moved on.</summary>
    public static void OfferPiecesOfViewedSkin(int ship, int skin)
    {
        OfferedSkin = FindSkinToOffer(ship, skin);
        if (OfferedSkin != 0)
            EnsureRunning(CreateSkinSale(OfferedSkin), (int)OfferedSkin);
    }

    /// <summary>
    /// Returns the skin if the player has more than a third of its pieces and lacks more than three. Otherwise returns
    /// 0.
    /// </summary>
    public static WeeklySaleSkin FindSkinToOffer(int ship, int skin)
    {
        if (
            !Enum.TryParse($"Ship{ship}Skin{skin}", out WeeklySaleSkin sale)
            || sale == WeeklySaleSkin.Ship10Skin5
            || MatrixItem.Find(MatrixPieces.GetSkinReward(sale)) is not { IsOwned: false } item
        )
            return 0;
        int missing = item.PiecesToUnlock - item.CollectedPieces;
        return missing > 3 && item.CollectedPieces > item.PiecesToUnlock / 3 ? sale : 0;
    }

    static bool AreUnlocked => ProtectedData.Get(SaveKeys.CampaignLevel) >= GameRelease.PvpUnlockLevel;

    /// <param name="state">What a new sale offers; see <see cref="SaleKind.State"/>.</param>
    /// <returns>Whether a sale of this kind is running now.</returns>
    static bool EnsureRunning(SaleKind kind, int state) => AreUnlocked && (kind.IsRunning || TryStartSale(kind, state));

    /// <summary>Opens a running sale. Does nothing if it has just ended.</summary>
    static void Open(SaleKind kind)
    {
        if (AreUnlocked && kind.IsRunning)
            OfferPopup.Show(
                new Offer(kind.GetSku(kind.State)) { EndTime = kind.EndTime, OnBought = () => kind.State = 0 }
            );
    }

    /// <summary>
    /// Starts a sale, unless its kind is pausing or another one has started lately. It does not open by itself, because
    /// a player who has just said no should not be asked again.
    /// </summary>
    static bool TryStartSale(SaleKind kind, int state)
    {
        bool isPausing =
            Counters.ReadTimestamp(kind.RestKey, Now) > Now
            || Counters.ReadTimestamp(SaveKeys.FlashSaleCooldownEnd, Now) > Now;
        if (isPausing || !OfferPacing.CanAddOffer(ProductCatalog.Find(kind.GetSku(state))?.PriceInCents ?? 0))
            return false;
        Counters.WriteTimestamp(kind.RestKey, Now.AddDays(kind.RestDays));
        Counters.WriteTimestamp(SaveKeys.FlashSaleCooldownEnd, Now.AddSeconds(SecondsBetweenSales));
        Counters.WriteTimestamp(kind.EndKey, Now.AddSeconds(kind.Seconds));
        kind.State = state;
        return true;
    }

    public static void OpenGold() => Open(Gold);

    public static void OpenStones(int kind) => Open(CreateStoneSale(kind));

    /// <summary>Returns the running sales, for the list of offers and the hangar.</summary>
    public static IEnumerable<FlashOffer> GetRunningSales()
    {
        // The upgrades of this ship cost pieces.
        const int ShipOfPieces = 10;
        if (Gold.IsRunning)
            yield return new("icons/gold-pile", Gold.EndTime, OpenGold, static _ => false);
        if (Crystals.IsRunning)
            yield return new("icons/crystal-pile", Crystals.EndTime, static () => Open(Crystals), static _ => false);
        if (Pieces.IsRunning)
            yield return new(
                "icons/piece",
                Pieces.EndTime,
                static () => Open(Pieces),
                static ship => ship == ShipOfPieces
            );
        foreach (int kind in Enumerable.Range(1, StoneKindCount))
        {
            if (CreateStoneSale(kind).IsRunning)
                yield return new(
                    $"icons/stone-{kind:D2}",
                    CreateStoneSale(kind).EndTime,
                    () => OpenStones(kind),
                    ship => ShipPrices.GetStoneKind(ship) == kind
                );
        }
        WeeklySaleSkin skin = (WeeklySaleSkin)SavedValues.GetInt(SkinStateKey);
        if (CreateSkinSale(skin).IsRunning)
            yield return new(
                "icons/random-ship",
                CreateSkinSale(skin).EndTime,
                () =>
                {
                    OfferedSkin = skin;
                    Open(CreateSkinSale(skin));
                },
                ship => skin.ToString().StartsWith($"Ship{ship}Skin", StringComparison.Ordinal)
            );
    }
}
