namespace Vantorix.Game;

/// <summary>A running flash sale, as the list of offers and the hangar show it.</summary>
/// <param name="Open">Opens the popup in which the player can buy the goods.</param>
/// <param name="Fits">Returns whether the sale is useful for a ship, given by its number.</param>
public sealed record FlashOffer(string Picture, DateTime EndTime, Action Open, Func<int, bool> Fits);

/// <summary>
/// Short sales of something that the player lacks: gold, crystals, ship pieces, evolve stones or pieces of a skin. A
/// new sale only appears in the list of offers. The player can open it there until it ends. After that, there is no
/// sale of the same kind for some days.
/// </summary>
public static class FlashSales
{
    const string SkinPackKey = "FlashSkinShow";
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

    /// <summary>The upgrades of this ship cost ship pieces.</summary>
    const int ShipOfPieces = 10;

    /// <summary>A kind of goods that can be on sale.</summary>
    /// <param name="PackKey">Key of <see cref="Pack"/>.</param>
    /// <param name="EndKey">Key of the end of the sale.</param>
    /// <param name="PauseEndKey">Key of the time from which a sale of this kind may start again.</param>
    /// <param name="Seconds">How long a sale lasts.</param>
    /// <param name="PauseDays">Days from the start of a sale until the next one of this kind may start.</param>
    /// <param name="GetSku">Returns the product for the number of a pack.</param>
    sealed record SaleKind(
        string Picture,
        string PackKey,
        string EndKey,
        string PauseEndKey,
        int Seconds,
        int PauseDays,
        Func<int, string> GetSku
    )
    {
        /// <summary>
        /// The number of the pack that was on sale last. For pieces of a skin, this is the number of the skin. 0 once
        /// the player has bought it.
        /// </summary>
        public int Pack
        {
            get => SavedValues.GetInt(PackKey);
            set => SavedValues.SetInt(PackKey, value);
        }

        public DateTime EndTime => PlayerValues.ReadTimestamp(EndKey, Now);

        /// <summary>Returns whether the goods are for a certain ship. Gold and crystals are not.</summary>
        public Func<int, bool> Fits { get; init; } = static _ => false;

        /// <summary>Whether the player still needs the goods. Otherwise the sale ends early.</summary>
        public Func<bool> IsUseful { private get; init; } = static () => true;

        public bool IsRunning => Pack != 0 && EndTime > Now && IsUseful();
    }

    static readonly SaleKind Gold = new(
        "icons/gold-pile",
        "FlashGoldShow",
        SaveKeys.GoldFlashSaleEnd,
        SaveKeys.GoldFlashSaleCooldownEnd,
        ShortSaleSeconds,
        PauseDays: 1,
        static pack => "flashgold" + pack
    );

    static readonly SaleKind Crystals = new(
        "icons/crystal-pile",
        "FlashCrystalShow",
        SaveKeys.CrystalFlashSaleEnd,
        SaveKeys.CrystalFlashSaleCooldownEnd,
        ShortSaleSeconds,
        PauseDays: 2,
        static pack => "flashcrystal" + pack
    );

    static readonly SaleKind ShipPieces = new(
        "icons/piece",
        "FlashPieceShow",
        SaveKeys.PieceFlashSaleEnd,
        SaveKeys.PieceFlashSaleCooldownEnd,
        LongSaleSeconds,
        PauseDays: 4,
        static _ => "flashpiece"
    )
    {
        Fits = static ship => ship == ShipOfPieces,
    };

    /// <summary>The evolve stones, from kind 1 on. Each kind has its own sales.</summary>
    static readonly SaleKind[] Stones =
    [
        .. Enumerable
            .Range(1, StoneStock.KindCount)
            .Select(static kind => new SaleKind(
                $"icons/stone-{kind:D2}",
                "FlashStoneShow" + kind,
                SaveKeys.StoneFlashSaleEnd + kind,
                SaveKeys.StoneFlashSaleCooldownEnd + kind,
                LongSaleSeconds,
                PauseDays: 5,
                _ => "flashstone" + kind
            )
            {
                Fits = ship => ShipPrices.GetStoneKind(ship) == kind,
            }),
    ];

    /// <summary>
    /// Describes a sale of the skin's pieces. Each skin has its own pause, but only one of them can be on sale.
    /// </summary>
    static SaleKind DescribeSkinSale(WeeklySaleSkin skin) =>
        new(
            "icons/random-ship",
            SkinPackKey,
            SaveKeys.SkinFlashSaleEnd + (int)skin,
            SaveKeys.SkinFlashSaleCooldownEnd + (int)skin,
            LongSaleSeconds,
            PauseDays: 6,
            static _ => "flashskin"
        )
        {
            Fits = ship => skin.ToString().StartsWith($"Ship{ship}Skin", StringComparison.Ordinal),
            IsUseful = () => MatrixItem.Find(MatrixPieces.GetSkinReward(skin)) is not { IsFullyUnlocked: true },
        };

    /// <summary>The skin of which the product "flashskin" contains pieces.</summary>
    public static WeeklySaleSkin OfferedSkin => (WeeklySaleSkin)SavedValues.GetInt(SkinPackKey);

    static DateTime Now => TrustedTime.Instance.Now;

    static bool AreUnlocked => ProtectedData.Get(SaveKeys.CampaignLevel) >= GameRelease.PvpUnlockLevel;

    /// <summary>Returns the running sales, for the list of offers and the hangar.</summary>
    public static IEnumerable<FlashOffer> GetRunningSales() =>
        new[] { Gold, Crystals, ShipPieces }
            .Concat(Stones)
            .Append(DescribeSkinSale(OfferedSkin))
            .Where(static kind => kind.IsRunning)
            .Select(static kind => new FlashOffer(kind.Picture, kind.EndTime, () => Open(kind), kind.Fits));

    public static void OpenGoldSale() => Open(Gold);

    public static void OpenStoneSale(int kind) => Open(Stones[kind - 1]);

    /// <summary>Opens the popup of a running sale. Does nothing if the sale has just ended.</summary>
    static void Open(SaleKind kind)
    {
        if (AreUnlocked && kind.IsRunning)
            OfferPopup.Show(
                new Offer(kind.GetSku(kind.Pack)) { EndTime = kind.EndTime, OnBought = () => kind.Pack = 0 }
            );
    }

    // The following methods start a sale, unless one of the same kind is already running.

    public static void StartGoldSale(int missing) =>
        EnsureRunning(Gold, missing <= MaxGoldForSmallPack ? SmallPack : LargePack);

    /// <summary>Returns whether a sale of crystals is running now.</summary>
    public static bool StartCrystalSale(int missing) =>
        EnsureRunning(Crystals, missing <= MaxCrystalsForSmallPack ? SmallPack : LargePack);

    public static void StartPieceSale() => EnsureRunning(ShipPieces, OnlyPack);

    public static void StartStoneSale(int kind) => EnsureRunning(Stones[kind - 1], OnlyPack);

    /// <summary>
    /// For a skin that the player has looked at, but not bought. Its pieces go on sale if the player has more than a
    /// third of them and lacks more than three.
    /// </summary>
    public static void StartSkinSale(int ship, int skin)
    {
        if (
            !Enum.TryParse($"Ship{ship}Skin{skin}", out WeeklySaleSkin sale)
            || sale == WeeklySaleSkin.Ship10Skin5
            || MatrixItem.Find(MatrixPieces.GetSkinReward(sale)) is not { IsFullyUnlocked: false } item
        )
            return;
        int missing = item.TotalPieces - item.CollectedPieces;
        if (missing > 3 && item.CollectedPieces > item.TotalPieces / 3)
            EnsureRunning(DescribeSkinSale(sale), (int)sale);
    }

    /// <param name="pack">The pack that a new sale offers.</param>
    /// <returns>Whether a sale of this kind is running now.</returns>
    static bool EnsureRunning(SaleKind kind, int pack) => AreUnlocked && (kind.IsRunning || TryStart(kind, pack));

    /// <summary>
    /// Starts a sale, unless its kind is pausing or another one has started lately. It does not open by itself, because
    /// a player who has just said no should not be asked again.
    /// </summary>
    static bool TryStart(SaleKind kind, int pack)
    {
        bool isPausing =
            PlayerValues.ReadTimestamp(kind.PauseEndKey, Now) > Now
            || PlayerValues.ReadTimestamp(SaveKeys.FlashSaleCooldownEnd, Now) > Now;
        if (isPausing || !OfferPacing.CanAddOffer(ProductCatalog.Find(kind.GetSku(pack))?.PriceInCents ?? 0))
            return false;
        PlayerValues.WriteTimestamp(kind.PauseEndKey, Now.AddDays(kind.PauseDays));
        PlayerValues.WriteTimestamp(SaveKeys.FlashSaleCooldownEnd, Now.AddSeconds(SecondsBetweenSales));
        PlayerValues.WriteTimestamp(kind.EndKey, Now.AddSeconds(kind.Seconds));
        kind.Pack = pack;
        return true;
    }
}
