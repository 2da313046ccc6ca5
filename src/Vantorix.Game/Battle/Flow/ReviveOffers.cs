namespace Vantorix.Game;

/// <summary>One way to revive: its price, and what comes with it besides the ship.</summary>
public sealed record ReviveOffer(
    string Name,
    string Picture,
    Price Price = default,
    bool IsFreeReward = false,
    Action? BringExtras = null,
    bool IsCountedAsRevive = true,
    int Energy = 0
)
{
    public static readonly ReviveOffer Free = new("Free", "icons/heart");
    public static readonly ReviveOffer FreeReward = new("Video", "icons/heart", IsFreeReward: true);

    /// <summary>Compares the name, because a free offer stays free when it brings another ship.</summary>
    public bool IsFree => Name == Free.Name;

    public bool CostsNothing => IsFree || IsFreeReward;

    /// <summary>Colours of the ship's skin, if the picture shows a ship.</summary>
    public string? Palette { get; init; }

    public static ReviveOffer ForGold(int gold) => new("Gold", "icons/heart", new Price(gold));

    public static ReviveOffer ForCrystals(int crystals) => new("Crystal", "icons/heart", new Price(Crystals: crystals));
}

/// <summary>
/// Selects the ways to revive that a player is offered. The first revive of a battle is the cheapest. The last offer
/// before the end of a campaign level has its own prices, and usually sells a booster with the revive.
/// </summary>
static class ReviveOffers
{
    const int LastBeginnerLevel = 4;
    const int FirstSurpriseLevel = 24;
    const int SurpriseGold = 10000;
    const int SurpriseCrystals = 5;
    const int LastOfferedShip = 10;

    /// <summary>Prices by the number of revives already used in this battle.</summary>
    static readonly int[] CrystalPrices = [1, 1, 2, 4, 8];

    /// <summary>Chances of a surprise in percent, by the same number.</summary>
    static readonly int[] SurpriseChances = [10, 8, 6, 4, 0];

    static BattleManager Battle => BattleManager.Instance;
    static ReviveRules Rules => Battle.Mode.ReviveRules;
    static int RevivesUsed => Math.Min(Battle.Revives.UsedCount, CrystalPrices.Length - 1);

    public static List<ReviveOffer> CreateOffers()
    {
        List<ReviveOffer> offers = CreateRegularOffers();
        // Nobody would pay for a plain revive if there is a free one.
        if (offers.Exists(static offer => offer.CostsNothing))
            offers.RemoveAll(static offer => offer is { CostsNothing: false, BringExtras: null });
        return Rules.BringsFleetShip ? offers.ConvertAll(WithFleetShip) : offers;
    }

    static List<ReviveOffer> CreateRegularOffers()
    {
        if (Battle.Revives.UsedCount == 0 && HasFreeFirstRevive)
            return [ReviveOffer.Free];
        if (!Revives.HasRevivedInLevel)
            return CreateFirstOffers();
        if (Battle.Revives.LastOfferBoss != 0 || Battle.Revives.AreBoostersOffered)
            return CreateLastOffers();
        return [ReviveOffer.ForCrystals(CrystalPrice), .. IsFarEnough ? RollSurpriseOffers() : []];
    }

    static bool HasFreeFirstRevive =>
        ProtectedData.Get(SaveKeys.CampaignLevel) < 2 || Subscriptions.IsActive(SubscriptionKind.BattleSubscription);

    /// <summary>A player who dies again in the first waves is not offered a better ship.</summary>
    static bool IsFarEnough =>
        LevelManager.HasInstance && LevelManager.Instance.WaveNumber > OperatorSettings.LastWaveWithoutShipOffer;

    static int CrystalPrice => Rules.CostsOneCrystal ? 1 : CrystalPrices[RevivesUsed];

    /// <summary>Returns the offers for the first revive of a level: usually one for gold, and a free one.</summary>
    static List<ReviveOffer> CreateFirstOffers()
    {
        bool hasFreeReward = FreeRewards.AreEnabled();
        if (Rules.CostsOneCrystal)
            return [hasFreeReward ? ReviveOffer.FreeReward : ReviveOffer.ForCrystals(CrystalPrice)];
        if (hasFreeReward && IsOnlyFreeRewardOffered)
            return [ReviveOffer.FreeReward];
        // If the server charges crystals for the first revive, do not offer a free one beside it.
        if (RollChance(Rules.CrystalPercent))
            return [ReviveOffer.ForCrystals(CrystalPrice), .. RollSurpriseOffers()];
        List<ReviveOffer> offers = [ReviveOffer.ForGold(GoldPrice), .. RollSurpriseOffers()];
        if (hasFreeReward)
            offers.Add(ReviveOffer.FreeReward);
        return offers;
    }

    static bool IsOnlyFreeRewardOffered
    {
        get
        {
            bool isBeginner = ProtectedData.Get(SaveKeys.CampaignLevel) <= LastBeginnerLevel;
            if (isBeginner)
                return OperatorSettings.BeginnerFreeReviveSwitch == 1;
            return Battle.Mode.CampaignLevel > 0 && RollChance(OperatorSettings.FreeReviveOnlyPercent);
        }
    }

    /// <summary>Draws no random number if the chance is 0.</summary>
    static bool RollChance(int percent) => percent > 0 && GameRandom.RollChance(percent);

    static int GoldPrice =>
        Rules.GoldPrice ?? RevivePrices.GetCampaignPrice(CurrentBattle.Level, CurrentBattle.CampaignDifficulty);

    /// <summary>
    /// Whether the first revive of a battle ever costs anything. That depends on the server, which may charge crystals
    /// in some battles.
    /// </summary>
    public static bool CanChargeForFirstRevive =>
        !FreeRewards.AreEnabled()
        || OperatorSettings.MediumCrystalRevivePercent
            + OperatorSettings.HardCrystalRevivePercent
            + OperatorSettings.CrazyCrystalRevivePercent
            + OperatorSettings.MissionCrystalRevivePercent
            > 0;

    // Prices of the last offer, by boss. Each one applies from that boss on.
    static readonly (int Boss, int Gold)[] GoldAtBoss =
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
    static readonly (int Boss, int Crystals)[] CrystalsAtBoss = [(36, 8), (25, 4), (14, 3), (6, 2), (1, 1)];

    /// <summary>Prices of the last offer in an ordinary wave, by the last boss that the player has passed.</summary>
    static readonly (int Boss, int Crystals)[] CrystalsAfterBoss = [(31, 4), (21, 3), (6, 2), (1, 1)];

    static int GetPrice((int Boss, int Price)[] prices, int boss) =>
        prices.First(row => Math.Max(1, boss) >= row.Boss).Price;

    /// <summary>
    /// Returns the last offers before the end of a campaign level: a revive with one of two boosters. At a boss, there
    /// can be plain revives instead.
    /// </summary>
    static List<ReviveOffer> CreateLastOffers()
    {
        int boss = Battle.Revives.LastOfferBoss;
        if (boss != 0 && RollPlainOffers())
            return
            [
                ReviveOffer.ForCrystals(GetPrice(CrystalsAtBoss, boss)),
                ReviveOffer.ForGold(GetPrice(GoldAtBoss, boss)),
            ];
        int lastPassedBoss = CurrentBattle.Level / BossRecord.LevelsPerBoss;
        int price = boss != 0 ? GetPrice(CrystalsAtBoss, boss) : GetPrice(CrystalsAfterBoss, lastPassedBoss);
        List<ReviveOffer> boosters =
        [
            OfferBooster("Shield", "icons/booster-shield", 2 * price, static () => GiveBooster(RewardType.Shield)),
            OfferBooster("Bomb", "icons/booster-bomb", 2 * price, static () => GiveBooster(RewardType.BombBooster)),
            OfferBooster("Life", "icons/booster-life", 3 * price, GiveExtraLife),
        ];
        // Two of them are offered.
        boosters.RemoveAt(GameRandom.Range(0, boosters.Count));
        return boosters;
    }

    /// <summary>
    /// Decides at random whether the last offer at a boss consists of plain revives, without boosters. That is always
    /// so the first time.
    /// </summary>
    static bool RollPlainOffers()
    {
        const int PlainOfferPercent = 80;
        const string SeenKey = "FirstShowSaveBoss";
        if (SaveData.GetInt(SeenKey) == 0)
        {
            SaveData.SetInt(SeenKey, 1);
            return true;
        }
        return GameRandom.Range(0, 100) < PlainOfferPercent
            || ProtectedData.Get(SaveKeys.CampaignLevel) < FirstSurpriseLevel;
    }

    static ReviveOffer OfferBooster(string name, string picture, int crystals, Action giveBooster) =>
        new(name, picture, new Price(Crystals: crystals), BringExtras: giveBooster, IsCountedAsRevive: false);

    /// <summary>
    /// Gives the player a booster for this battle. If there is still one in use, the new one goes into stock.
    /// </summary>
    static void GiveBooster(RewardType reward)
    {
        LoadoutBooster booster = LoadoutBoosters.Find(reward);
        if (booster.IsSelected())
        {
            Rewards.Grant(reward, 1, TransactionSource.None, null);
            return;
        }
        booster.SetVariant!(0);
        booster.SetSelected(true);
    }

    static void GiveExtraLife() => PlayerShip.Instance.SafeZone.GrantExtraLife();

    /// <summary>
    /// Occasionally returns one more offer: a revive with a better ship, or with two drones. Otherwise returns none.
    /// </summary>
    static IEnumerable<ReviveOffer> RollSurpriseOffers()
    {
        if (
            Battle.Mode.CampaignLevel == 0
            || ProtectedData.Get(SaveKeys.CampaignLevel) < FirstSurpriseLevel
            || GameRandom.Range(0, 100) >= SurpriseChances[RevivesUsed]
        )
            yield break;
        bool hasGold = ProtectedData.Get(SaveKeys.Gold) >= SurpriseGold;
        bool hasCrystals = ProtectedData.Get(SaveKeys.Crystals) >= SurpriseCrystals;
        // In gold or in crystals, whichever the player has. With both, chance decides.
        bool costsGold = hasGold && (!hasCrystals || GameRandom.Range(0, 2) == 0);
        Price price = costsGold ? new Price(SurpriseGold) : new Price(Crystals: SurpriseCrystals);
        int ship = PlayerController.Instance.CurrentShip;
        if (ship < LastOfferedShip && GameRandom.Range(0, 2) == 1)
        {
            int betterShip = GameRandom.Range(Math.Max(ship + 1, 4), LastOfferedShip + 1);
            yield return new("Special", "icons/random-ship", price, BringExtras: () => SendBetterShip(betterShip));
        }
        else
        {
            yield return new("Special", "icons/random-drone", price, BringExtras: SendDrones);
        }
    }

    /// <summary>
    /// Replaces the ship. The new one has at least the power and the upgrades of the lost one, so that it is really an
    /// advantage.
    /// </summary>
    static void SendBetterShip(int ship)
    {
        PlayerController controller = PlayerController.Instance;
        ShipTable<int> upgrades = controller.Damage.UpgradesByShip;
        upgrades[ship] = Math.Max(upgrades[ship], upgrades[controller.CurrentShip]);
        PlayerShip.Instance.ChangeShipAndLimitPower(ship);
        controller.Power.Level = controller.Power.CollectedLevel;
    }

    static void SendDrones()
    {
        int first = GameRandom.Range(1, GameNumbers.DroneCount + 1);
        int second = first + GameRandom.Range(1, GameNumbers.DroneCount);
        if (second > GameNumbers.DroneCount)
            second -= GameNumbers.DroneCount;
        BattleScreen screen = BattleScreen.Instance!;
        screen.ReviveDialog.ShouldStrengthenNewDrones = true;
        DronePickup.AddDroneBesideShip(first);
        DronePickup.AddDroneBesideShip(second);
        screen.CallLater(() => screen.ReviveDialog.ShouldStrengthenNewDrones = false, 1);
    }

    /// <summary>
    /// Lets the offer bring the next ship of the fleet. If that is the one that was lost, it gets more power instead.
    /// Unless the offer is free, it also costs energy.
    /// </summary>
    static ReviveOffer WithFleetShip(ReviveOffer offer)
    {
        List<int> fleet = FleetTables.ReviveShips;
        int ship = fleet[Math.Min(Battle.Revives.UsedCount, fleet.Count - 1)];
        if (!PlanetFleet.IsOwned(ship))
            return offer;
        return offer with
        {
            Picture = ShipLooks.GetSpriteName(ship),
            Palette = ShipLooks.GetPalette(BattleSkins.GetSkin(ship)),
            BringExtras = () => SendFleetShip(ship),
            Energy = offer.CostsNothing ? 0 : PlanetFleet.GetEnergy(ship),
        };
    }

    static void SendFleetShip(int ship)
    {
        if (TheShip.Number == ship)
            PlayerController.Instance.Power.Raise(1);
        else
            PlayerShip.Instance.ChangeShipAndLimitPower(ship);
    }

    /// <summary>
    /// Returns the confirmation question for a revive that costs more than a fifth of the player's gold or crystals;
    /// null for a cheaper one.
    /// </summary>
    public static string? GetConfirmationQuestion(Price price)
    {
        const int AffordableTimes = 5;
        int gold = ProtectedData.Get(SaveKeys.Gold);
        int crystals = ProtectedData.Get(SaveKeys.Crystals);
        if (AffordableTimes * price.Gold > gold)
            return Localize("revive_ask_gold", FormatNumber(price.Gold), FormatNumber(gold));
        if (AffordableTimes * price.Crystals > crystals)
            return Localize("revive_ask_crystals", price.Crystals, FormatNumber(crystals));
        return null;
    }
}
