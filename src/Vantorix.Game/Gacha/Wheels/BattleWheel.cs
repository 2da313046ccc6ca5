namespace Vantorix.Game;

/// <summary>The contents of the wheel after a battle, and the bar that ten turns fill.</summary>
public static class BattleWheel
{
    public const int TurnsForGift = 10;

    /// <summary>Key of the number of full bars so far.</summary>
    const string FullBarsKey = "CurrentRewarsSpinEnd";

    const int LowStoneKindCount = 5;

    /// <summary>Chances of the five kinds of stones, in percent.</summary>
    static readonly int[] StonePercents = [30, 20, 20, 15, 15];

    static int CampaignLevel => ProtectedData.Get(SaveKeys.CampaignLevel);

    /// <summary>Whether wheels and free rewards may still give crystals today.</summary>
    public static bool CanGiveCrystals =>
        PlayHistory.GetCrystalBonusesToday() < OperatorSettings.MaxCrystalBonusesPerDay;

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

    static bool HasCrystalSubscription => Subscriptions.IsActive(SubscriptionKind.CrystalSubcription);

    /// <summary>35% of the gold for a campaign level, rounded down to hundreds.</summary>
    public static int BaseGold => (int)(BattleGold.GoldForLevel(CampaignLevel, 0, 10) * 5 * 0.7f) / 100 * 100;

    /// <summary>
    /// Creates the wheel for the player's campaign level, or the rare crystal wheel. Gold replaces crystals once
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
        if (isCrystal)
            return Wheel((50, crystal), (15, doubleGold), (11, gold), (10, twoCrystals), (6, stone), (8, tripleGold));
        if (CampaignLevel < FirstLevelWithCrystals)
            return Wheel((20, energy), (15, doubleGold), (20, gold), (15, doubleGold), (20, gold), (10, tripleGold));
        if (CampaignLevel <= LastLevelWithoutStones)
            return HasCrystalSubscription
                ? Wheel((20, energy), (15, doubleGold), (20, gold), (15, crystal), (20, gold), (10, tripleGold))
                : Wheel((22, energy), (15, doubleGold), (22, gold), (10, crystal), (21, gold), (10, tripleGold));
        return HasCrystalSubscription
            ? Wheel((28, energy), (15, doubleGold), (28, gold), (15, crystal), (6, stone), (8, tripleGold))
            : Wheel((31, energy), (15, doubleGold), (30, gold), (10, crystal), (6, stone), (8, tripleGold));
    }

    static WheelTable Wheel(params (int Weight, string Good)[] slots) =>
        new([.. slots.Select(static slot => new WheelSlot(slot.Weight, PackGoods.Parse(slot.Good).Goods[0]))]);

    /// <summary>
    /// Draws a slot. A player's first turns are good ones: double gold for beginners, triple gold soon after, a stone
    /// for advanced players.
    /// </summary>
    public static int Draw(WheelTable wheel)
    {
        const int DoubleGoldSlot = 3;
        const int StoneSlot = 4;
        const int TripleGoldSlot = 5;
        (string TakenKey, int Slot, bool Applies)[] firstTurns =
        [
            ("FirstSpinEndgameGold", DoubleGoldSlot, CampaignLevel <= BattleWheelPopup.UnlockLevel),
            ("FirstSpinEndgameAds", TripleGoldSlot, CampaignLevel <= 20),
            ("FirstSpinEndgameStone", StoneSlot, CampaignLevel > 43),
        ];
        foreach ((string takenKey, int slot, bool applies) in firstTurns)
        {
            if (!applies || SaveData.GetInt(takenKey) != 0)
                continue;
            SaveData.SetInt(takenKey, 1);
            return slot;
        }
        return wheel.Draw();
    }

    public static RewardList GrantPrizeAndCountTurn(PackItem good)
    {
        RewardList rewards = new();
        GrantPrize(good, rewards, TransactionSource.SpinEndgame);
        CountTurn(rewards, SaveKeys.ResultWheelSpinsToday, TransactionSource.SpinEndgame);
        SpinCounters.CountResultWheelTurned();
        return rewards;
    }

    public static void GrantPrize(PackItem good, RewardList rewards, TransactionSource source)
    {
        if (good.Name == "STONE")
            rewards.Grant(DrawStone(), good.Amount, source);
        else
            good.Grant(rewards, source);
        if (good.Name == "CRYSTAL")
            PlayHistory.SetCrystalBonusesToday(PlayHistory.GetCrystalBonusesToday() + good.Amount);
    }

    /// <summary>Counts a turn. A full bar and the last turn of the day each add a gift to the same list.</summary>
    public static void CountTurn(RewardList rewards, string turnsTodayKey, TransactionSource source)
    {
        SpinCounters.CountWheelTurnTowardsGift();
        if (SpinCounters.GetWheelTurnsTowardsGift() >= TurnsForGift)
            GrantBarGift(rewards, turnsTodayKey, source);
        SaveData.AddInt(turnsTodayKey, 1);
        SaveData.AddInt(SaveKeys.BattleBonusesToday, 1);
        FreeRewardCounters.ResetIgnoredOffers();
        if (SaveData.GetInt(turnsTodayKey) != GameNumbers.MaxBattleGiftsPerDay)
            return;
        string wheelName = IsEndlessWheel(turnsTodayKey) ? "Spin Endless" : "Spin Endgame";
        rewards.Show(ResultBonusPanel.GrantLastBonusGift(wheelName), 1);
    }

    static bool IsEndlessWheel(string turnsTodayKey) => turnsTodayKey == SaveKeys.EndlessWheelSpinsToday;

    /// <summary>Grants the gift for a full bar and empties the bar.</summary>
    static void GrantBarGift(RewardList rewards, string turnsTodayKey, TransactionSource source)
    {
        // The kinds of wheels in the profile log.
        const int ResultWheelKind = 1;
        const int EndlessWheelKind = 2;
        RewardType gift = NextBarGift(turnsTodayKey);
        rewards.Grant(gift == RewardType.RANDOM_EVOLVE_STONE ? DrawStone() : gift, 1, source);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogWheelProgressReward(
                IsEndlessWheel(turnsTodayKey) ? EndlessWheelKind : ResultWheelKind,
                SaveData.GetInt(FullBarsKey) + 1,
                rewards.BindingToken
            );
        SpinCounters.ResetWheelTurnsTowardsGift();
        SaveData.AddInt(FullBarsKey, 1);
    }

    /// <summary>
    /// Returns the gift for the next full bar: a crystal for the first, a drone ticket for the second, a piece for the
    /// third if it is filled in an endless run, and an evolve stone for all others.
    /// </summary>
    public static RewardType NextBarGift(string turnsTodayKey) =>
        SaveData.GetInt(FullBarsKey) switch
        {
            0 => RewardType.CRYSTAL,
            1 => RewardType.TICKET_MINISHIP,
            2 when IsEndlessWheel(turnsTodayKey) => RewardType.PIECE,
            _ => RewardType.RANDOM_EVOLVE_STONE,
        };

    /// <summary>Draws one of the five low stones. Players with a strong fleet get one of the five high ones.</summary>
    static RewardType DrawStone()
    {
        int kind = WheelTable.PickByWeight(StonePercents);
        if (GachaPopup.HasStrongFleet)
            kind += LowStoneKindCount;
        return RewardType.EVOLVE_STONE_1 + kind;
    }
}
