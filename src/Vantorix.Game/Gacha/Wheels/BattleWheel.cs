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
    public static bool CanGiveCrystals => PlayerState.GetCrystalBonusesToday() < PlayerState.MaxCrystalBonusesPerDay;

    public static void UpdateCrystalLimit() =>
        PlayerState.MaxCrystalBonusesPerDay = HasCrystalSubscription
            ? Subscriptions.MaxDailyWheelCrystals
            : CampaignLevel switch
            {
                < 26 => 0,
                <= 50 => 1,
                _ => 2,
            };

    static bool HasCrystalSubscription => Subscriptions.IsActive(SubscriptionKind.CrystalSubcription);

    /// <summary>35% of the gold for a campaign level, rounded down to hundreds.</summary>
    public static int BaseGold => (int)(BattleGold.GoldForLevel(CampaignLevel, 0, 10) * 5 * 0.7f) / 100 * 100;

    /// <summary>
    /// Creates the wheel for the player's campaign level, or the rare crystal wheel. Gold replaces crystals once
    /// today's limit is reached.
    /// </summary>
    public static WheelTable CreateTable(bool isCrystal)
    {
        UpdateCrystalLimit();
        string energy = "ENERGY 10";
        string gold = $"GOLD {BaseGold}";
        string doubleGold = $"GOLD {2 * BaseGold}";
        string tripleGold = $"GOLD {3 * BaseGold}";
        string stone = "STONE 1";
        string crystal = CanGiveCrystals ? "CRYSTAL 1" : doubleGold;
        (int[] weights, string[] goods) = (isCrystal, CampaignLevel, HasCrystalSubscription) switch
        {
            (true, _, _) => (
                new[] { 50, 15, 11, 10, 6, 8 },
                new[] { crystal, doubleGold, gold, CanGiveCrystals ? "CRYSTAL 2" : gold, stone, tripleGold }
            ),
            (_, < 11, _) => ([20, 15, 20, 15, 20, 10], [energy, doubleGold, gold, doubleGold, gold, tripleGold]),
            (_, <= 30, false) => ([22, 15, 22, 10, 21, 10], [energy, doubleGold, gold, crystal, gold, tripleGold]),
            (_, <= 30, true) => ([20, 15, 20, 15, 20, 10], [energy, doubleGold, gold, crystal, gold, tripleGold]),
            (_, _, false) => ([31, 15, 30, 10, 6, 8], [energy, doubleGold, gold, crystal, stone, tripleGold]),
            _ => ([28, 15, 28, 15, 6, 8], [energy, doubleGold, gold, crystal, stone, tripleGold]),
        };
        return new WheelTable([
            .. weights
                .Zip(goods)
                .Select(static slot => new WheelSlot(slot.First, PackGoods.Parse(slot.Second).Goods[0])),
        ]);
    }

    /// <summary>
    /// Draws a slot. A player's first turns are good ones: double gold for beginners, triple gold soon after, a stone
    /// for advanced players.
    /// </summary>
    public static int Draw(WheelTable wheel)
    {
        (string TakenKey, int Slot, bool Applies)[] firstTurns =
        [
            ("FirstSpinEndgameGold", 3, CampaignLevel <= BattleWheelPopup.UnlockLevel),
            ("FirstSpinEndgameAds", 5, CampaignLevel <= 20),
            ("FirstSpinEndgameStone", 4, CampaignLevel > 43),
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
        PlayerState.CountResultWheelTurned();
        return rewards;
    }

    public static void GrantPrize(PackItem good, RewardList rewards, TransactionSource source)
    {
        if (good.Name == "STONE")
            rewards.Grant(DrawStone(), good.Amount, source);
        else
            good.Grant(rewards, source);
        if (good.Name == "CRYSTAL")
            PlayerState.SetCrystalBonusesToday(PlayerState.GetCrystalBonusesToday() + good.Amount);
    }

    /// <summary>Counts a turn. A full bar and the last turn of the day each add a gift to the same list.</summary>
    public static void CountTurn(RewardList rewards, string turnsTodayKey, TransactionSource source)
    {
        bool isEndless = turnsTodayKey == SaveKeys.EndlessWheelSpinsToday;
        PlayerState.CountWheelTurnTowardsGift();
        if (PlayerState.GetWheelTurnsTowardsGift() >= TurnsForGift)
        {
            RewardType gift = NextBarGift(turnsTodayKey);
            rewards.Grant(gift == RewardType.RANDOM_EVOLVE_STONE ? DrawStone() : gift, 1, source);
            if (ProfileChangeLog.IsEnabled)
                ProfileChangeLog.Instance.LogWheelProgressReward(
                    isEndless ? 2 : 1,
                    SaveData.GetInt(FullBarsKey) + 1,
                    rewards.BindingToken
                );
            PlayerState.ResetWheelTurnsTowardsGift();
            SaveData.AddInt(FullBarsKey, 1);
        }
        SaveData.AddInt(turnsTodayKey, 1);
        SaveData.AddInt(SaveKeys.BattleBonusesToday, 1);
        PlayerState.ResetIgnoredOffers();
        if (SaveData.GetInt(turnsTodayKey) == GameNumbers.MaxBattleGiftsPerDay)
            rewards.Show(ResultBonusPanel.GrantLastBonusGift(isEndless ? "Spin Endless" : "Spin Endgame"), 1);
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
            2 when turnsTodayKey == SaveKeys.EndlessWheelSpinsToday => RewardType.PIECE,
            _ => RewardType.RANDOM_EVOLVE_STONE,
        };

    static RewardType DrawStone()
    {
        int draw = GameRandom.Range(0, 100);
        int kind = 0;
        while ((draw -= StonePercents[kind]) >= 0)
            kind++;
        return RewardType.EVOLVE_STONE_1 + kind + (GachaPopup.HasStrongFleet ? LowStoneKindCount : 0);
    }
}
