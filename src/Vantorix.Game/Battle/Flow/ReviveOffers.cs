namespace Vantorix.Game;

/// <summary>One way back into the battle: what it costs, and what it brings beside the ship.</summary>
public sealed record ReviveOffer(string Name, string Picture, Price Price = default, bool IsVideo = false, Action? Brings = null, bool Counts = true, int Energy = 0)
{
    public static readonly ReviveOffer Free = new("Free", "icons/heart"), Video = new("Video", "icons/heart", IsVideo: true);

    /// <summary>Whatever ship it brings.</summary>
    public bool IsFree => Name == Free.Name;

    /// <summary>Of a ship in its skin.</summary>
    public string? Palette { get; init; }

    public static ReviveOffer Gold(int gold) => new("Gold", "icons/heart", new Price(gold));
    public static ReviveOffer Crystals(int crystals) => new("Crystal", "icons/heart", new Price(Crystals: crystals));
}

/// <summary>Which ways back a lost ship is offered. The first one of a battle is the cheapest, and a last one near the end has its own price.</summary>
static class ReviveOffers
{
    const int LastLevelOfBeginners = 4, FirstLevelOfSurprises = 24, SurpriseGold = 10000, SurpriseCrystals = 5, PlainShare = 80, LastShip = 9;

    /// <summary>Set once a boss has brought down the player near the end.</summary>
    const string HasSeenLast = "FirstShowSaveBoss";

    /// <summary>By revives already taken.</summary>
    static readonly int[] CrystalPrices = [1, 1, 2, 4, 8], SurpriseChances = [10, 8, 6, 4, 0];

    /// <summary>From that boss on, at a campaign's boss.</summary>
    static readonly (int Boss, int Gold)[] BossGold = [(36, 70000), (28, 60000), (21, 50000), (15, 40000), (10, 30000), (6, 20000), (3, 10000), (1, 5000)];
    static readonly (int Boss, int Crystals)[] BossCrystals = [(36, 8), (25, 4), (14, 3), (6, 2), (1, 1)], WaveCrystals = [(31, 4), (21, 3), (6, 2), (1, 1)];

    static GameManager Battle => GameManager.Instance;
    static UIGameplay Screen => UIGameplay.instance!;
    static int Taken => Math.Min(Screen.countRevives, CrystalPrices.Length - 1);

    static int From((int From, int Price)[] steps, int number) => steps.First(step => Math.Max(1, number) >= step.From).Price;

    public static List<ReviveOffer> Find()
    {
        List<ReviveOffer> offers = Plain();
        // Nobody would pay for the very thing that is free beside it.
        if (offers.Exists(static offer => offer.IsFree || offer.IsVideo))
            offers.RemoveAll(static offer => offer is { IsFree: false, IsVideo: false, Brings: null });
        return Battle.isHeroMode || Battle.isHellMode ? offers.ConvertAll(HelpedByFleet) : offers;
    }

    /// <summary>Asked before a life that costs more than a fifth of what one has; none for a cheaper one.</summary>
    public static string? QuestionBefore(Price price)
    {
        const int Share = 5;
        int gold = DecodeData.Get(GAMESTATE.GOLD), crystals = DecodeData.Get(GAMESTATE.CRYSTAl);
        return Share * price.Gold > gold ? Say("revive_ask_gold", Number(price.Gold), Number(gold))
            : Share * price.Crystals > crystals ? Say("revive_ask_crystals", price.Crystals, Number(crystals))
            : null;
    }

    /// <summary>The next ship of the fleet comes in place of the lost one, or makes it stronger if it is the same. Where it is paid for, it takes energy too.</summary>
    static ReviveOffer HelpedByFleet(ReviveOffer offer)
    {
        int ship = GAMESTATE.ListShipBackUp[Math.Min(Screen.countRevives, GAMESTATE.ListShipBackUp.Count - 1)];
        return !HeroFleet.IsOwned(ship) ? offer
            : offer with { Picture = ShipLooks.SpriteOf(ship + 1), Palette = ShipLooks.PaletteOf(ItemManager.SkinOf(ship + 1)), Brings = () => Help(ship), Energy = offer.IsFree || offer.IsVideo ? 0 : HeroFleet.EnergyOf(ship) };
    }

    static void Help(int ship)
    {
        if (TheShip.Kind == ship)
            PlayerController.Instance.LevelBullUp(1);
        else
            Player.Instance.Board(ship);
    }

    static List<ReviveOffer> Plain()
    {
        if (Screen.countRevives == 0 && (DecodeData.Get(GAMESTATE.LEVEL) < 2 || ClientSubscriptionManager.IsActive(SubscriptionState.BattleSubscription)))
            return [ReviveOffer.Free];
        if (GameManager.revivedInLevel)
            return Battle.dieByBossCampaign != 0 || Battle.dieByWaveCampaign != 0 ? AtTheEnd() : [ReviveOffer.Crystals(CrystalPrice), .. IsFarEnough ? Surprise() : []];
        if (Battle.isDailyChallenge)
            return [FreeGifts.AreOpen() ? ReviveOffer.Video : ReviveOffer.Crystals(1)];
        bool hasVideo = FreeGifts.AreOpen();
        if (hasVideo && IsVideoAlone)
            return [ReviveOffer.Video];
        // Where a server's owner wants crystals for it, nothing free stands beside them.
        if (Happens(CrystalsForFirst))
            return [ReviveOffer.Crystals(CrystalPrice), .. Surprise()];
        List<ReviveOffer> offers = [ReviveOffer.Gold(GoldPrice()), .. Surprise()];
        if (hasVideo)
            offers.Add(ReviveOffer.Video);
        return offers;
    }

    static bool IsVideoAlone => DecodeData.Get(GAMESTATE.LEVEL) <= LastLevelOfBeginners ? ItemManager.on_off_save_me_video_lv4 == 1
        : Battle.isCampaign && Happens(ItemManager.rate_only_save_me_video);

    /// <summary>What never happens takes no number from the dice.</summary>
    static bool Happens(int percent) => percent > 0 && Rng.Chance(percent);

    /// <summary>Only where a server's owner wants crystals for the first life of some battles; everybody else has it for nothing.</summary>
    public static bool MayFirstCost => !FreeGifts.AreOpen()
        || ItemManager.relife_gold_to_crystal_medium + ItemManager.relife_gold_to_crystal_hard + ItemManager.relife_gold_to_crystal_crazy + ItemManager.relife_gold_to_crystal_specialmode > 0;

    /// <summary>How often the first life of a battle costs crystals, in a hundred.</summary>
    static int CrystalsForFirst => Battle.Mode is MissionMode ? ItemManager.relife_gold_to_crystal_specialmode : !Battle.isCampaign ? 0 : GameManager.difficultLevelCampaign switch
    {
        0 => ItemManager.relife_gold_to_crystal_medium,
        1 => ItemManager.relife_gold_to_crystal_hard,
        2 => ItemManager.relife_gold_to_crystal_crazy,
        _ => 0,
    };

    /// <summary>Who is lost again at once gets no better ship for it.</summary>
    static bool IsFarEnough => LevelManager.instanceExists && LevelManager.Instance.countWave > ItemManager.wave_dont_show_relife_video;

    static int CrystalPrice => Battle.isDailyChallenge ? 1 : CrystalPrices[Taken];

    static int GoldPrice()
    {
        ReviveGold prices = new();
        return Battle.isTournament ? prices.TourReviveGold(TournamentHandler.MyLeague)
            : Battle.endless ? prices.EndlessReviveGold(EndlessLevelGenerator.GetSaveMileStone)
            : Battle.isEvent ? prices.EventReviveGold(GameManager.levelScene)
            : Battle.isHeroMode ? prices.HeroModeReviveGold(GameManager.levelScene)
            : prices.CampaignReviveGold(GameManager.levelScene, Battle.bossCampaign ? GameManager.difficultLevelBoss - 1 : GameManager.difficultLevelCampaign);
    }

    /// <summary>The last chance of a battle that is nearly won. At a boss the first one ever is plain.</summary>
    static List<ReviveOffer> AtTheEnd()
    {
        int boss = Battle.dieByBossCampaign;
        bool isFirst = boss != 0 && MGEncryptedData.GetInt(HasSeenLast) == 0;
        if (isFirst)
            MGEncryptedData.SetInt(HasSeenLast, 1);
        if (boss != 0 && (isFirst || Rng.Range(0, 100) < PlainShare || DecodeData.Get(GAMESTATE.LEVEL) < FirstLevelOfSurprises))
            return [ReviveOffer.Crystals(From(BossCrystals, boss)), ReviveOffer.Gold(From(BossGold, boss))];
        int price = boss != 0 ? From(BossCrystals, boss) : From(WaveCrystals, GameManager.levelScene / 4);
        List<ReviveOffer> boosters =
        [
            new("Shield", "icons/booster-shield", new Price(Crystals: 2 * price), Brings: static () => Bring(TypeRewardAll.ITEM_SHIELD), Counts: false),
            new("Bomb", "icons/booster-bomb", new Price(Crystals: 2 * price), Brings: static () => Bring(TypeRewardAll.ITEM_MISSILE), Counts: false),
            new("Life", "icons/booster-life", new Price(Crystals: 3 * price), Brings: TakeLife, Counts: false),
        ];
        boosters.RemoveAt(Rng.Range(0, boosters.Count));
        return boosters;
    }

    /// <summary>Who still has one finds it in his stock.</summary>
    static void Bring(TypeRewardAll stock)
    {
        LoadoutBooster booster = Array.Find(LoadoutBoosters.All, booster => booster.Stock == stock)!;
        if (booster.IsChosen())
        {
            Rewards.Grant(stock, 1, TransactionSource.None, null);
            return;
        }
        booster.SetKind!(0);
        booster.Choose(true);
    }

    static void TakeLife()
    {
        ItemManager.life = true;
        Player.Instance.safeZone?.SetActive(true);
    }

    /// <summary>Now and then the ship comes back as a better one, or with two drones.</summary>
    static IEnumerable<ReviveOffer> Surprise()
    {
        if (!Battle.isCampaign || DecodeData.Get(GAMESTATE.LEVEL) < FirstLevelOfSurprises || Rng.Range(0, 100) >= SurpriseChances[Taken])
            yield break;
        bool hasGold = DecodeData.Get(GAMESTATE.GOLD) >= SurpriseGold, hasCrystals = DecodeData.Get(GAMESTATE.CRYSTAl) >= SurpriseCrystals;
        Price price = hasGold && (!hasCrystals || Rng.Range(0, 2) == 0) ? new Price(SurpriseGold) : new Price(Crystals: SurpriseCrystals);
        int ship = PlayerController.Instance.typeBull;
        if (ship < LastShip && Rng.Range(0, 2) == 1)
        {
            int better = Rng.Range(Math.Max(ship + 1, 3), LastShip + 1);
            yield return new("Special", "icons/random-ship", price, Brings: () => SendShip(better));
        }
        else
        {
            yield return new("Special", "icons/random-drone", price, Brings: SendDrones);
        }
    }

    /// <summary>It is to be a help: its power and upgrades are at least those of the lost one.</summary>
    static void SendShip(int type)
    {
        PlayerController ship = PlayerController.Instance;
        int[] upgrades = ship.powerUpgradeLevel;
        upgrades[type] = Math.Max(upgrades[type], upgrades[ship.typeBull]);
        Player.Instance.Board(type);
        ship.levelBull = ship.levelBulletSave;
    }

    static void SendDrones()
    {
        int first = Rng.Range(0, GameNumbers.MAX_DRONE), second = (first + Rng.Range(1, GameNumbers.MAX_DRONE)) % GameNumbers.MAX_DRONE;
        Screen.isSaveSpecial = true;
        BonusMiniController.ShowDrone(first);
        BonusMiniController.ShowDrone(second);
        Screen.Invoke(static () => Screen.isSaveSpecial = false, 1);
    }
}
