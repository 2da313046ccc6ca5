namespace Vantorix.Game;

/// <summary>One way to revive: its price, and what comes with it besides the ship.</summary>
public sealed record ReviveOffer(
    string Name,
    string Picture,
    Price Price = default,
    bool IsVideo = false,
    Action? Brings = null,
    bool Counts = true,
    int Energy = 0
)
{
    public static readonly ReviveOffer Free = new("Free", "icons/heart");
    public static readonly ReviveOffer Video = new("Video", "icons/heart", IsVideo: true);

    /// <summary>Compares the name, because a free offer stays free when it brings another ship.</summary>
    public bool IsFree => Name == Free.Name;

    /// <summary>Colours of the ship's skin, if the picture shows a ship.</summary>
    public string? Palette { get; init; }

    public static ReviveOffer Gold(int gold) => new("Gold", "icons/heart", new Price(gold));

    public static ReviveOffer Crystals(int crystals) => new("Crystal", "icons/heart", new Price(Crystals: crystals));
}

/// <summary>
/// Selects the ways to revive that a player is offered. The first revive of a battle is the cheapest, and the last one
/// before its end has its own price.
/// </summary>
static class ReviveOffers
{
    const int LastLevelOfBeginners = 4;
    const int FirstLevelOfSurprises = 24;
    const int SurpriseGold = 10000;
    const int SurpriseCrystals = 5;
    const int RegularOfferPercent = 80;
    const int LastShip = 9;

    /// <summary>Set once the player has seen the special offer after dying at a boss near the end.</summary>
    const string SeenLastOfferKey = "FirstShowSaveBoss";

    /// <summary>By number of revives already used.</summary>
    static readonly int[] CrystalPrices = [1, 1, 2, 4, 8];
    static readonly int[] SurpriseChances = [10, 8, 6, 4, 0];

    /// <summary>Prices of the last offer at a campaign boss or wave. Each one applies from the given boss on.</summary>
    static readonly (int Boss, int Gold)[] BossGold =
    [
        (36, 70000),
        (28, 60000),
        (21, 50000),
        (15, 40000),
        (10, 30000),
        (6, 20000),
        (3, 10000),
        (1, 5000),
    ];
    static readonly (int Boss, int Crystals)[] BossCrystals = [(36, 8), (25, 4), (14, 3), (6, 2), (1, 1)];
    static readonly (int Boss, int Crystals)[] WaveCrystals = [(31, 4), (21, 3), (6, 2), (1, 1)];

    static GameManager Battle => GameManager.Instance;
    static UIGameplay Screen => UIGameplay.instance!;
    static int RevivesUsed => Math.Min(Screen.countRevives, CrystalPrices.Length - 1);

    static int PriceFrom((int Boss, int Price)[] steps, int boss) =>
        steps.First(step => Math.Max(1, boss) >= step.Boss).Price;

    public static List<ReviveOffer> Find()
    {
        List<ReviveOffer> offers = RegularOffers();
        // Nobody would pay for a plain revive if there is a free one.
        if (offers.Exists(static offer => offer.IsFree || offer.IsVideo))
            offers.RemoveAll(static offer => offer is { IsFree: false, IsVideo: false, Brings: null });
        return Battle.isHeroMode || Battle.isHellMode ? offers.ConvertAll(WithFleetShip) : offers;
    }

    /// <summary>
    /// Returns the confirmation question for a revive that costs more than a fifth of the player's gold or crystals;
    /// null for a cheaper one.
    /// </summary>
    public static string? ConfirmationFor(Price price)
    {
        const int AffordableTimes = 5;
        int gold = DecodeData.Get(SaveKeys.GOLD);
        int crystals = DecodeData.Get(SaveKeys.CRYSTAl);
        if (AffordableTimes * price.Gold > gold)
            return Localize("revive_ask_gold", Number(price.Gold), Number(gold));
        if (AffordableTimes * price.Crystals > crystals)
            return Localize("revive_ask_crystals", price.Crystals, Number(crystals));
        return null;
    }

    /// <summary>
    /// Replaces the lost ship with the next one of the fleet, or gives it more power if it is the same ship. Unless the
    /// offer is free, it also costs energy.
    /// </summary>
    static ReviveOffer WithFleetShip(ReviveOffer offer)
    {
        int ship = GAMESTATE.ListShipBackUp[Math.Min(Screen.countRevives, GAMESTATE.ListShipBackUp.Count - 1)];
        if (!HeroFleet.IsOwned(ship))
            return offer;
        return offer with
        {
            Picture = ShipLooks.SpriteOf(ship + 1),
            Palette = ShipLooks.PaletteOf(ItemManager.SkinOf(ship + 1)),
            Brings = () => Help(ship),
            Energy = offer.IsFree || offer.IsVideo ? 0 : HeroFleet.EnergyOf(ship),
        };
    }

    static void Help(int ship)
    {
        if (TheShip.Index == ship)
            PlayerController.Instance.LevelBullUp(1);
        else
            Player.Instance.SwitchShip(ship);
    }

    static List<ReviveOffer> RegularOffers()
    {
        if (Screen.countRevives == 0 && HasFreeFirstRevive)
            return [ReviveOffer.Free];
        if (GameManager.revivedInLevel)
        {
            if (Battle.dieByBossCampaign != 0 || Battle.dieByWaveCampaign != 0)
                return NearWinOffers();
            return [ReviveOffer.Crystals(CrystalPrice), .. IsFarEnough ? SurpriseOffers() : []];
        }
        bool hasVideo = FreeGifts.AreOpen();
        if (Battle.isDailyChallenge)
            return [hasVideo ? ReviveOffer.Video : ReviveOffer.Crystals(1)];
        if (hasVideo && IsOnlyVideoOffered)
            return [ReviveOffer.Video];
        // If the server charges crystals for the first revive, do not offer a free one beside it.
        if (RollChance(FirstReviveCrystalChance))
            return [ReviveOffer.Crystals(CrystalPrice), .. SurpriseOffers()];
        List<ReviveOffer> offers = [ReviveOffer.Gold(GoldPrice()), .. SurpriseOffers()];
        if (hasVideo)
            offers.Add(ReviveOffer.Video);
        return offers;
    }

    static bool HasFreeFirstRevive =>
        DecodeData.Get(SaveKeys.LEVEL) < 2 || ClientSubscriptionManager.IsActive(SubscriptionState.BattleSubscription);

    static bool IsOnlyVideoOffered =>
        DecodeData.Get(SaveKeys.LEVEL) <= LastLevelOfBeginners
            ? ItemManager.on_off_save_me_video_lv4 == 1
            : Battle.isCampaign && RollChance(ItemManager.rate_only_save_me_video);

    /// <summary>Draws no random number if the chance is 0.</summary>
    static bool RollChance(int percent) => percent > 0 && Rng.Chance(percent);

    /// <summary>
    /// Whether the first revive of a battle can cost anything. It is free unless the server charges crystals for it in
    /// some battles.
    /// </summary>
    public static bool CanFirstReviveCost =>
        !FreeGifts.AreOpen()
        || ItemManager.relife_gold_to_crystal_medium
            + ItemManager.relife_gold_to_crystal_hard
            + ItemManager.relife_gold_to_crystal_crazy
            + ItemManager.relife_gold_to_crystal_specialmode
            > 0;

    /// <summary>Chance that the first revive of a battle costs crystals, in percent.</summary>
    static int FirstReviveCrystalChance
    {
        get
        {
            if (Battle.Mode is MissionMode)
                return ItemManager.relife_gold_to_crystal_specialmode;
            if (!Battle.isCampaign)
                return 0;
            return GameManager.CampaignDifficulty switch
            {
                CampaignDifficulty.Medium => ItemManager.relife_gold_to_crystal_medium,
                CampaignDifficulty.Hard => ItemManager.relife_gold_to_crystal_hard,
                CampaignDifficulty.Crazy => ItemManager.relife_gold_to_crystal_crazy,
                _ => 0,
            };
        }
    }

    /// <summary>A player who dies again in the first waves is not offered a better ship.</summary>
    static bool IsFarEnough =>
        LevelManager.instanceExists && LevelManager.Instance.countWave > ItemManager.wave_dont_show_relife_video;

    static int CrystalPrice => Battle.isDailyChallenge ? 1 : CrystalPrices[RevivesUsed];

    static int GoldPrice()
    {
        ReviveGold prices = new();
        if (Battle.isTournament)
            return prices.TourReviveGold(TournamentHandler.MyLeague);
        if (Battle.endless)
            return prices.EndlessReviveGold(EndlessLevelGenerator.GetSaveMileStone);
        if (Battle.isEvent)
            return prices.EventReviveGold(GameManager.levelScene);
        if (Battle.isHeroMode)
            return prices.HeroModeReviveGold(GameManager.levelScene);
        int difficulty = Battle.bossCampaign ? GameManager.difficultLevelBoss - 1 : GameManager.difficultLevelCampaign;
        return prices.CampaignReviveGold(GameManager.levelScene, difficulty);
    }

    /// <summary>
    /// Returns the offers for a battle that is nearly won. The first time this happens at a boss, there are only plain
    /// revives.
    /// </summary>
    static List<ReviveOffer> NearWinOffers()
    {
        int boss = Battle.dieByBossCampaign;
        if (boss != 0 && OffersPlainRevive())
            return [ReviveOffer.Crystals(PriceFrom(BossCrystals, boss)), ReviveOffer.Gold(PriceFrom(BossGold, boss))];
        int price =
            boss != 0
                ? PriceFrom(BossCrystals, boss)
                : PriceFrom(WaveCrystals, GameManager.levelScene / BossRecord.LevelsPerBoss);
        List<ReviveOffer> boosters =
        [
            new(
                "Shield",
                "icons/booster-shield",
                new Price(Crystals: 2 * price),
                Brings: static () => GiveBooster(TypeRewardAll.ITEM_SHIELD),
                Counts: false
            ),
            new(
                "Bomb",
                "icons/booster-bomb",
                new Price(Crystals: 2 * price),
                Brings: static () => GiveBooster(TypeRewardAll.ITEM_MISSILE),
                Counts: false
            ),
            new("Life", "icons/booster-life", new Price(Crystals: 3 * price), Brings: GiveExtraLife, Counts: false),
        ];
        boosters.RemoveAt(Rng.Range(0, boosters.Count));
        return boosters;
    }

    /// <summary>
    /// Returns whether a player who died at a nearly defeated boss gets only plain revives, without boosters.
    /// </summary>
    static bool OffersPlainRevive()
    {
        if (MGEncryptedData.GetInt(SeenLastOfferKey) == 0)
        {
            MGEncryptedData.SetInt(SeenLastOfferKey, 1);
            return true;
        }
        return Rng.Range(0, 100) < RegularOfferPercent || DecodeData.Get(SaveKeys.LEVEL) < FirstLevelOfSurprises;
    }

    /// <summary>
    /// Gives the player a booster for this battle. If there is still one in use, the new one goes into stock.
    /// </summary>
    static void GiveBooster(TypeRewardAll reward)
    {
        LoadoutBooster booster = Array.Find(LoadoutBoosters.All, booster => booster.Stock == reward)!;
        if (booster.IsChosen())
        {
            Rewards.Grant(reward, 1, TransactionSource.None, null);
            return;
        }
        booster.SetKind!(0);
        booster.Choose(true);
    }

    static void GiveExtraLife()
    {
        ItemManager.life = true;
        Player.Instance.safeZone?.SetActive(true);
    }

    /// <summary>Occasionally offers a revive with a better ship, or with two drones.</summary>
    static IEnumerable<ReviveOffer> SurpriseOffers()
    {
        if (
            !Battle.isCampaign
            || DecodeData.Get(SaveKeys.LEVEL) < FirstLevelOfSurprises
            || Rng.Range(0, 100) >= SurpriseChances[RevivesUsed]
        )
            yield break;
        bool hasGold = DecodeData.Get(SaveKeys.GOLD) >= SurpriseGold;
        bool hasCrystals = DecodeData.Get(SaveKeys.CRYSTAl) >= SurpriseCrystals;
        Price price =
            hasGold && (!hasCrystals || Rng.Range(0, 2) == 0)
                ? new Price(SurpriseGold)
                : new Price(Crystals: SurpriseCrystals);
        int ship = PlayerController.Instance.typeBull;
        if (ship < LastShip && Rng.Range(0, 2) == 1)
        {
            int betterShip = Rng.Range(Math.Max(ship + 1, 3), LastShip + 1);
            yield return new("Special", "icons/random-ship", price, Brings: () => SendBetterShip(betterShip));
        }
        else
        {
            yield return new("Special", "icons/random-drone", price, Brings: SendDrones);
        }
    }

    /// <summary>
    /// Replaces the ship. The new one has at least the power and the upgrades of the lost one, so that it is really an
    /// advantage.
    /// </summary>
    static void SendBetterShip(int type)
    {
        PlayerController ship = PlayerController.Instance;
        int[] upgrades = ship.powerUpgradeLevel;
        upgrades[type] = Math.Max(upgrades[type], upgrades[ship.typeBull]);
        Player.Instance.SwitchShip(type);
        ship.levelBull = ship.levelBulletSave;
    }

    static void SendDrones()
    {
        int first = Rng.Range(0, GameNumbers.MAX_DRONE);
        int second = (first + Rng.Range(1, GameNumbers.MAX_DRONE)) % GameNumbers.MAX_DRONE;
        Screen.isSaveSpecial = true;
        BonusMiniController.ShowDrone(first);
        BonusMiniController.ShowDrone(second);
        Screen.Invoke(static () => Screen.isSaveSpecial = false, 1);
    }
}
