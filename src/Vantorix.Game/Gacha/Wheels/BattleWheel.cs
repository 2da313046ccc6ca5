namespace Vantorix.Game;

/// <summary>The two wheels that belong to battles.</summary>
public enum BattleWheelKind
{
    /// <summary>Offered with the result of a battle.</summary>
    Result,

    /// <summary>Offered before a boss of an endless run.</summary>
    Endless,
}

/// <summary>
/// The rules of the wheels in <see cref="ResultWheelPopup"/> and <see cref="EndlessWheelPopup"/>: what they contain,
/// and the bar that the spins of both fill. A full bar gives a gift.
/// </summary>
public static class BattleWheel
{
    /// <summary>The number of spins that fill the bar.</summary>
    public const int SpinsForGift = 10;

    /// <summary>Key of the number of full bars so far.</summary>
    const string FullBarsKey = "CurrentRewarsSpinEnd";

    const int LowStoneKindCount = 5;

    /// <summary>The chances of the low stones in percent, lowest kind first. The high stones have the same.</summary>
    static readonly int[] StonePercents = [30, 20, 20, 15, 15];

    static int CampaignLevel => ProtectedData.Get(SaveKeys.CampaignLevel);

    /// <summary>Whether wheels and free rewards may still give crystals today.</summary>
    public static bool CanGiveCrystals =>
        PlayHistory.GetCrystalBonusesToday() < OperatorSettings.MaxCrystalBonusesPerDay;

    /// <summary>Updates how many crystals wheels and free rewards may give in a day.</summary>
    public static void UpdateCrystalLimit()
    {
        if (HasCrystalSubscription)
        {
            OperatorSettings.MaxCrystalBonusesPerDay = Subscriptions.MaxDailyWheelCrystals;
            return;
        }
        OperatorSettings.MaxCrystalBonusesPerDay = CampaignLevel switch
        {
            < 26 => 0,
            <= 50 => 1,
            _ => 2,
        };
    }

    static bool HasCrystalSubscription => Subscriptions.IsActive(SubscriptionKind.CrystalSubscription);

    /// <summary>70% of half the gold for the player's campaign level, rounded down to hundreds.</summary>
    public static int BaseGold
    {
        get
        {
            int tenthOfLevelGold = BattleGold.GetLevelGold(CampaignLevel, Difficulties.Normal, divisor: 10);
            int halfOfLevelGold = 5 * tenthOfLevelGold;
            return (int)(0.7f * halfOfLevelGold) / 100 * 100;
        }
    }

    // The slots that a player's first spins win. CreateTable puts these prizes there. Only the crystal wheel has two
    // crystals instead of double gold.
    const int SlotWithDoubleGold = 3;
    const int SlotWithStone = 4;
    const int SlotWithTripleGold = 5;

    /// <summary>
    /// Creates the result wheel for the player's campaign level, or the rare crystal wheel. Gold replaces crystals once
    /// today's limit is reached.
    /// </summary>
    public static WheelTable CreateTable(bool isCrystal)
    {
        const int FirstLevelWithCrystals = 11;
        const int LastLevelWithoutStones = 30;
        UpdateCrystalLimit();
        string energy = "ENERGY 10";
        string gold = $"GOLD {BaseGold}";
        string doubleGold = $"GOLD {2 * BaseGold}";
        string tripleGold = $"GOLD {3 * BaseGold}";
        string stone = "STONE 1";
        string crystal = CanGiveCrystals ? "CRYSTAL 1" : doubleGold;
        string twoCrystals = CanGiveCrystals ? "CRYSTAL 2" : gold;
        // Each slot has its chance in percent, and what it holds.
        if (isCrystal)
            return CreateWheel(
                (50, crystal),
                (15, doubleGold),
                (11, gold),
                (10, twoCrystals),
                (6, stone),
                (8, tripleGold)
            );
        if (CampaignLevel < FirstLevelWithCrystals)
            return CreateWheel(
                (20, energy),
                (15, doubleGold),
                (20, gold),
                (15, doubleGold),
                (20, gold),
                (10, tripleGold)
            );
        if (CampaignLevel <= LastLevelWithoutStones)
            return HasCrystalSubscription
                ? CreateWheel((20, energy), (15, doubleGold), (20, gold), (15, crystal), (20, gold), (10, tripleGold))
                : CreateWheel((22, energy), (15, doubleGold), (22, gold), (10, crystal), (21, gold), (10, tripleGold));
        return HasCrystalSubscription
            ? CreateWheel((28, energy), (15, doubleGold), (28, gold), (15, crystal), (6, stone), (8, tripleGold))
            : CreateWheel((31, energy), (15, doubleGold), (30, gold), (10, crystal), (6, stone), (8, tripleGold));
    }

    static WheelTable CreateWheel(params (int Percent, string Good)[] slots) =>
        new([.. slots.Select(static slot => new WheelSlot(slot.Percent, PackContents.Parse(slot.Good).Items[0]))]);

    /// <summary>
    /// Draws a slot of the result wheel. A player's first spins are good ones: double gold for beginners, triple gold
    /// soon after, a stone for advanced players.
    /// </summary>
    public static int PickSlot(WheelTable wheel)
    {
        (string TakenKey, int Slot, bool Applies)[] firstSpins =
        [
            ("FirstSpinEndgameGold", SlotWithDoubleGold, CampaignLevel <= ResultWheelPopup.UnlockLevel),
            ("FirstSpinEndgameAds", SlotWithTripleGold, CampaignLevel <= 20),
            ("FirstSpinEndgameStone", SlotWithStone, CampaignLevel > 43),
        ];
        foreach ((string takenKey, int slot, bool applies) in firstSpins)
        {
            if (!applies || SaveData.GetInt(takenKey) != 0)
                continue;
            SaveData.SetInt(takenKey, 1);
            return slot;
        }
        return wheel.PickSlot();
    }

    static TransactionSource GetSource(BattleWheelKind wheel) =>
        wheel == BattleWheelKind.Endless ? TransactionSource.SpinEndless : TransactionSource.SpinEndgame;

    /// <summary>Returns the key of the number of spins that the player has taken today at this wheel.</summary>
    public static string GetSpinsTodayKey(BattleWheelKind wheel) =>
        wheel == BattleWheelKind.Endless ? SaveKeys.EndlessWheelSpinsToday : SaveKeys.ResultWheelSpinsToday;

    /// <summary>Grants a prize of the result wheel, and counts the spin.</summary>
    public static RewardList GrantPrizeAndCountSpin(PackItem item)
    {
        RewardList rewards = new();
        GrantPrize(item, rewards, BattleWheelKind.Result);
        CountSpinAndGrantGifts(rewards, BattleWheelKind.Result);
        return rewards;
    }

    public static void GrantPrize(PackItem item, RewardList rewards, BattleWheelKind wheel)
    {
        TransactionSource source = GetSource(wheel);
        if (item.Name == "STONE")
            rewards.Grant(PickStone(), item.Amount, source);
        else
            item.Grant(rewards, source);
        if (item.Is(RewardType.Crystal))
            PlayHistory.SetCrystalBonusesToday(PlayHistory.GetCrystalBonusesToday() + item.Amount);
    }

    /// <summary>
    /// Counts a spin. If it fills the bar or is the last one of the day, the gift for that is added to the rewards.
    /// </summary>
    public static void CountSpinAndGrantGifts(RewardList rewards, BattleWheelKind wheel)
    {
        BattleWheelCounters.CountSpinTowardsGift();
        if (BattleWheelCounters.SpinsTowardsGift >= SpinsForGift)
            GrantBarGift(rewards, wheel);
        string spinsTodayKey = GetSpinsTodayKey(wheel);
        SaveData.AddInt(spinsTodayKey, 1);
        SaveData.AddInt(SaveKeys.BattleBonusesToday, 1);
        FreeRewardCounters.ResetIgnoredOffers();
        if (SaveData.GetInt(spinsTodayKey) != GameNumbers.MaxBattleGiftsPerDay)
            return;
        string wheelName = wheel == BattleWheelKind.Endless ? "Spin Endless" : "Spin Endgame";
        rewards.AddGranted(ResultBonusPanel.GrantLastBonusGift(wheelName), 1);
    }

    /// <summary>Grants the gift for a full bar and empties the bar.</summary>
    static void GrantBarGift(RewardList rewards, BattleWheelKind wheel)
    {
        RewardType gift = GetNextBarGift(wheel);
        rewards.Grant(gift == RewardType.RandomEvolveStone ? PickStone() : gift, 1, GetSource(wheel));
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogWheelProgressReward(SaveData.GetInt(FullBarsKey) + 1, rewards.BindingToken);
        BattleWheelCounters.ResetSpinsTowardsGift();
        SaveData.AddInt(FullBarsKey, 1);
    }

    /// <summary>
    /// Returns the gift for the next full bar: a crystal for the first, a drone ticket for the second, a piece for the
    /// third if it is filled in an endless run, and an evolve stone for all others.
    /// </summary>
    public static RewardType GetNextBarGift(BattleWheelKind wheel) =>
        SaveData.GetInt(FullBarsKey) switch
        {
            0 => RewardType.Crystal,
            1 => RewardType.DroneTicket,
            2 when wheel == BattleWheelKind.Endless => RewardType.ShipPiece,
            _ => RewardType.RandomEvolveStone,
        };

    /// <summary>Draws one of the five low stones. Players with a strong fleet get one of the five high ones.</summary>
    static RewardType PickStone()
    {
        int kind = 1 + WheelTable.PickByWeight(StonePercents);
        if (GachaPopup.HasStrongFleet)
            kind += LowStoneKindCount;
        return StoneStock.GetReward(kind);
    }
}
