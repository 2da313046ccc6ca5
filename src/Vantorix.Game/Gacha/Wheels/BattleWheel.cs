namespace Vantorix.Game;

/// <summary>The contents of the wheel after a battle, and the bar that ten turns fill.</summary>
public static class BattleWheel
{
    public const int TurnsForGift = 10;

    /// <summary>Key of the number of full bars so far.</summary>
    const string GiftsKey = "CurrentRewarsSpinEnd";

    const int LowKindCount = 5;

    /// <summary>Chances of the five kinds of stones, in percent.</summary>
    static readonly int[] StoneChances = [30, 20, 20, 15, 15];

    static int Level => DecodeData.Get(SaveKeys.LEVEL);

    /// <summary>Whether wheels and free rewards may still give crystals today.</summary>
    public static bool HasCrystals => ItemManager.GetTimeReceiveCrystal() < ItemManager.max_crystal_bonus_video;

    public static void UpdateCrystalLimit() =>
        ItemManager.max_crystal_bonus_video = HasCrystalSubscription
            ? ClientSubscriptionManager.MaxDailyWheelCrystals
            : Level switch
            {
                < 26 => 0,
                <= 50 => 1,
                _ => 2,
            };

    static bool HasCrystalSubscription => ClientSubscriptionManager.IsActive(SubscriptionState.CrystalSubcription);

    /// <summary>35% of the gold for a campaign level, rounded down to hundreds.</summary>
    public static int BaseGold => (int)(EndGameGoldManager.LevelToGoldReward(Level, 0, 10) * 5 * 0.7f) / 100 * 100;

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
        string crystal = HasCrystals ? "CRYSTAL 1" : doubleGold;
        (int[] weights, string[] goods) = (isCrystal, Level, HasCrystalSubscription) switch
        {
            (true, _, _) => (
                new[] { 50, 15, 11, 10, 6, 8 },
                new[] { crystal, doubleGold, gold, HasCrystals ? "CRYSTAL 2" : gold, stone, tripleGold }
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
            ("FirstSpinEndgameGold", 3, Level <= UISpinEndgame.FirstLevel),
            ("FirstSpinEndgameAds", 5, Level <= 20),
            ("FirstSpinEndgameStone", 4, Level > 43),
        ];
        foreach ((string takenKey, int slot, bool applies) in firstTurns)
        {
            if (!applies || MGEncryptedData.GetInt(takenKey) != 0)
                continue;
            MGEncryptedData.SetInt(takenKey, 1);
            return slot;
        }
        return wheel.Draw();
    }

    public static RewardList Give(PackItem good)
    {
        RewardList rewards = new();
        GrantPrize(good, rewards, TransactionSource.SpinEndgame);
        Count(rewards, SaveKeys.SPIN_ENDGAME_SUCCESS, TransactionSource.SpinEndgame);
        ItemManager.CountSpinEndgameSuccess();
        return rewards;
    }

    public static void GrantPrize(PackItem good, RewardList rewards, TransactionSource source)
    {
        if (good.Name == "STONE")
            rewards.Grant(DrawStone(), good.Amount, source);
        else
            good.Grant(rewards, source);
        if (good.Name == "CRYSTAL")
            ItemManager.SetTimeReceiveCrystal(ItemManager.GetTimeReceiveCrystal() + good.Amount);
    }

    /// <summary>Counts a turn. A full bar and the last turn of the day each add a gift to the same list.</summary>
    public static void Count(RewardList rewards, string turnsTodayKey, TransactionSource source)
    {
        bool isEndless = turnsTodayKey == SaveKeys.SPIN_ENDLESS_SUCCESS;
        ItemManager.AddProgress();
        if (ItemManager.GetProgress() >= TurnsForGift)
        {
            TypeRewardAll gift = NextGift(turnsTodayKey);
            rewards.Grant(gift == TypeRewardAll.RANDOM_EVOLVE_STONE ? DrawStone() : gift, 1, source);
            if (UpdateProfileBehaviour.ENABLED)
                UpdateProfileBehaviour.instance.OnCollectRewardProgress(
                    isEndless ? 2 : 1,
                    MGEncryptedData.GetInt(GiftsKey) + 1,
                    rewards.BindingToken
                );
            ItemManager.ResetProgress();
            MGEncryptedData.AddInt(GiftsKey, 1);
        }
        MGEncryptedData.AddInt(turnsTodayKey, 1);
        MGEncryptedData.AddInt(SaveKeys.COUNT_VIDEO_BONUS_SUCCESS, 1);
        ItemManager.ResetTurnDontWatchVideo();
        if (MGEncryptedData.GetInt(turnsTodayKey) == GameNumbers.MAX_VIDEO_INGAME)
            rewards.Show(UIDoubleGold.RandomGiftMaxVideo(isEndless ? "Spin Endless" : "Spin Endgame"), 1);
    }

    /// <summary>
    /// Returns the gift for the next full bar: a crystal for the first, a drone ticket for the second, a piece for the
    /// third if it is filled in an endless run, and an evolve stone for all others.
    /// </summary>
    public static TypeRewardAll NextGift(string turnsTodayKey) =>
        MGEncryptedData.GetInt(GiftsKey) switch
        {
            0 => TypeRewardAll.CRYSTAL,
            1 => TypeRewardAll.TICKET_MINISHIP,
            2 when turnsTodayKey == SaveKeys.SPIN_ENDLESS_SUCCESS => TypeRewardAll.PIECE,
            _ => TypeRewardAll.RANDOM_EVOLVE_STONE,
        };

    static TypeRewardAll DrawStone()
    {
        int draw = Rng.Range(0, 100);
        int kind = 0;
        while ((draw -= StoneChances[kind]) >= 0)
            kind++;
        return TypeRewardAll.EVOLVE_STONE_1 + kind + (SpinController.HasStrongFleet ? LowKindCount : 0);
    }
}
