namespace Vantorix.Tests;

public sealed class DailyChallengeTests : IDisposable
{
    static readonly DateTime Sunday = new(2027, 1, 3, 12, 0, 0, DateTimeKind.Utc);

    public DailyChallengeTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        TrustedTime.utcDif = 0;
        GameStart.Register();
        ItemManager.InitInstance();
        DecodeData.Set(GAMESTATE.LEVEL, 40);
        GoTo(Sunday);
    }

    public void Dispose()
    {
        DeviceClock.Device = static () => DateTime.UtcNow;
        World.Reset();
    }

    static void GoTo(DateTime day)
    {
        DeviceClock.Device = () => day;
        ChallengeDays.Refill();
    }

    [Fact]
    public void Each_day_opens_two_cards_and_brings_its_turns_once()
    {
        int[] drawn = ChallengeDays.OpenPlaces();
        Assert.InRange(drawn[0], 1, 3);
        Assert.Equal(5, drawn[1]);
        Assert.Equal(drawn, ChallengeDays.OpenPlaces());
        int[][] week = [[1, 2], [1, 3], [2, 4], [3, 4], [1, 4], [2, 3]];
        for (int day = 1; day <= week.Length; day++)
        {
            GoTo(Sunday.AddDays(day));
            Assert.Equal(week[day - 1], ChallengeDays.OpenPlaces());
        }
        DailyChallenge gold = DailyChallenge.Of(TypeChallenge.Gold);
        gold.Left = 0;
        GoTo(Sunday.AddDays(5));
        Assert.Equal(0, gold.Left);
        GoTo(Sunday.AddDays(7));
        Assert.Equal(2, gold.Left);
    }

    /// <summary>Only ships are chosen by the card.</summary>
    [Fact]
    public void Power_that_an_expert_item_finds_drops_there_too()
    {
        ItemManager.typeChallenge = TypeChallenge.Gold;
        Scenes.Load(BattleMode.Challenge.Scene);
        TestShip.Run(5);
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", new Vector2(0, 4));
        enemy.forceDropPower = true;
        int before = GameManager.Instance.droppingBonuses.Count;
        enemy.CheckDropShip();
        Assert.Equal(before + 1, GameManager.Instance.droppingBonuses.Count);
    }

    /// <summary>The first turn of a day is free, the second is paid once, however often the button is pressed.</summary>
    [Theory]
    [InlineData(2, true, 0)]
    [InlineData(1, false, 5000)]
    public void A_turn_costs_what_its_card_says(int left, bool isFree, int paid)
    {
        DailyChallenge card = DailyChallenge.Of(TypeChallenge.Gold);
        card.Left = left;
        Wallet.UpdateGold(6000, CollectGold.Campaign);
        int gold = Wallet.gold, energy = ItemManager.GetPVPEnergy();
        Assert.Equal(isFree, card.IsFree);
        UILoadout loadout = UILoadout.Instance;
        loadout.Show(card, card.IsFree);
        World.Tick();
        loadout.btnStart.OnClick.Raise();
        loadout.btnStart.OnClick.Raise();
        Assert.Equal((left - 1, gold - paid, energy - ItemManager.costEnergyCampaign), (card.Left, Wallet.gold, ItemManager.GetPVPEnergy()));
        Assert.InRange(ItemManager.startShip, 0, 1);
        // Closed while it loads: all is as before, and stays so when the day has ended.
        PaidEntry.GiveBack();
        Assert.Equal((left, isFree, gold, energy), (card.Left, card.IsFree, Wallet.gold, ItemManager.GetPVPEnergy()));
    }

    /// <summary>The ship that a card draws is nobody's choice: the next campaign level takes none from the stock for it.</summary>
    [Fact]
    public void What_came_along_is_remembered_apart_from_the_campaign()
    {
        DailyChallenge card = DailyChallenge.Of(TypeChallenge.Crystal);
        Ships.Own(5);
        Ships.Own(6);
        UILoadout loadout = UILoadout.Instance;
        loadout.Show(card, isFree: true);
        World.Tick();
        LoadoutBoosters.All[1].Take(0, 1);
        loadout.btnStart.OnClick.Raise();
        Assert.Equal((1, 0, 0), (MGEncryptedData.GetInt("RecordItemSuperPowerDailyChalegen"), MGEncryptedData.GetInt("RecordItemSuperPower"), MGEncryptedData.GetInt("RecordItemStartShip")));
    }

    [Fact]
    public void The_last_campaign_battles_difficulty_stays_in_the_campaign()
    {
        GameManager.difficultLevelCampaign = 2;
        SideLevels.Of("Daily").Begin(1);
        for (int frame = 0; frame < 600 && !SideLevels.HasBegun; frame++)
            World.Tick();
        Assert.Equal((true, 0), (SideLevels.HasBegun, GameManager.difficultLevelCampaign));
    }

    /// <summary>Its last difficulty arms a ship better than the hangar does.</summary>
    [Fact]
    public void No_pickup_makes_a_ship_weaker()
    {
        const int Another = 2;
        SideLevels.Of("Daily").Begin(1);
        for (int frame = 0; frame < 600 && !SideLevels.HasBegun; frame++)
            World.Tick();
        ItemManager.ChallengeDifficulty = 2;
        BattleMode.Challenge.Announced(LevelManager.Instance);
        int armed = PlayerController.Instance.levelBull;
        Assert.True(armed > PlayerController.Instance.maxLevelBull);
        foreach (int kind in new[] { BonusController.BULLET_ITEM_INDEX, Another })
        {
            BonusController pickup = Pools.Spawn<BonusController>("Bonus");
            pickup.SetType(kind);
            pickup.ApplyBonus();
        }
        Assert.Equal((Another, armed), (PlayerController.Instance.typeBull, PlayerController.Instance.levelBull));
    }

    /// <summary>There no pickup helps any more.</summary>
    [Fact]
    public void A_power_booster_also_helps_a_ship_that_is_armed_beyond_its_cap()
    {
        const int LastDifficulty = 3;
        ItemManager.powerUp = true;
        int helped = Arm(), armed = Arm();
        Assert.True(armed > PlayerController.Instance.maxLevelBull);
        Assert.Equal(armed + 1, helped);

        static int Arm()
        {
            SideLevels.Of("Daily").Begin(LastDifficulty);
            TestShip.Run(5);
            return PlayerController.Instance.levelBull;
        }
    }

    /// <summary>The first difficulty arms nobody beyond it.</summary>
    [Fact]
    public void The_next_ship_has_its_own_cap()
    {
        SideLevels.Of("Daily").Begin(1);
        for (int frame = 0; frame < 600 && !SideLevels.HasBegun; frame++)
            World.Tick();
        PlayerController ship = PlayerController.Instance;
        ship.levelBull = ship.levelBulletSave = 12;
        Player.Instance.Board(2);
        Assert.Equal((PlayerController.CapOf(3), 12), (ship.levelBull, ship.levelBulletSave));
    }

    /// <summary>Beside what the end itself pays.</summary>
    [Fact]
    public void Gold_that_a_rock_pays_in_flight_stands_in_the_result()
    {
        SideLevels.Of("Daily").Begin(1);
        TestShip.Run(3);
        int before = Wallet.gold;
        ChallengeRewards.GrantByRock(TypeChallenge.Gold, GameManager.Instance);
        Assert.Equal([(TypeRewardAll.GOLD, Wallet.gold - before)], EndRewards.FoundIn(GameManager.Instance));
    }

    /// <summary>Nobody has to catch what he has paid for, and it counts once.</summary>
    /// <param name="card">Among the side levels.</param>
    [Theory]
    [InlineData(4)]
    [InlineData(7)]
    [InlineData(10)]
    [InlineData(11)]
    public void What_an_enemy_drops_for_a_card_is_the_players_at_once(int card)
    {
        SideLevels.Of("Daily").Begin(card);
        TestShip.Run(5);
        TypeRewardAll[] prizes = ItemManager.typeChallenge == TypeChallenge.Stone
            ? [.. Enumerable.Range(0, 10).Select(static kind => TypeRewardAll.EVOLVE_STONE_1 + kind)] : [DailyChallenge.Of(ItemManager.typeChallenge).Prize];
        int before = prizes.Sum(Rewards.Owned);
        GameManager.aliveEnemies.First(static enemy => !enemy.boss).DropDailyChallengeReward();
        Assert.Equal(before + 1, prizes.Sum(Rewards.Owned));
        PlayerController.Instance.Enabled = false;
        TestShip.Run(4);
        Assert.Equal(before + 1, prizes.Sum(Rewards.Owned));
    }

    /// <summary>As a defeat would have paid it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_turns_back_keeps_the_gold_that_he_has_collected(bool isClosed)
    {
        const int Collected = 500;
        SideLevels.Of("Daily").Begin(1);
        TestShip.Run(3);
        int before = Wallet.gold;
        ItemManager.totalRewardGold = Collected;
        if (isClosed)
            World.Quit();
        else
            GameManager.Instance.Mode.Leave();
        Assert.InRange(Wallet.gold - before, Collected, 2 * Collected);
    }

    /// <summary>In the end, with the doubling. So much is what one collects who flies to the end.</summary>
    [Fact]
    public void A_harder_way_leaves_as_much_more_gold_as_it_promises()
    {
        const int Collected = 4400;
        static int Paid(int difficulty)
        {
            SideLevels.Of("Daily").Begin(1);
            TestShip.Run(3);
            (ItemManager.ChallengeDifficulty, ItemManager.totalRewardGold) = (difficulty, Collected);
            int before = Wallet.gold;
            GameManager.Instance.Win();
            return Wallet.gold - before;
        }
        int plain = Paid(0);
        Assert.True(Paid(1) >= 1.5f * plain);
        Assert.True(Paid(2) >= 2 * plain);
    }

    /// <summary>Also after a battle, whose result has another one to show there.</summary>
    [Fact]
    public void A_missing_ship_leads_to_itself_in_the_hangar()
    {
        (ItemManager.clickUpgradeHome, ItemManager.shipNotiRequire) = (1, 2);
        UILoadout loadout = UILoadout.Instance;
        loadout.Show(DailyChallenge.Of(TypeChallenge.Crystal), isFree: true);
        World.Tick();
        loadout.challengeShips[2].OnClick.Raise();
        TestShip.Run(2);
        Assert.Equal(("Upgrade", 6), (Scenes.Active, HangarScreen.instance!.index));
    }

    [Fact]
    public void Who_owns_none_of_its_ships_sees_it_by_the_button()
    {
        DailyChallenge card = DailyChallenge.Of(TypeChallenge.Crystal);
        Assert.True(IsGrey());
        DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(card.Ships[1]), 1);
        Assert.False(IsGrey());

        bool IsGrey()
        {
            UILoadout.Instance.Show(card, isFree: true);
            World.Tick();
            bool isGrey = UILoadout.Instance.btnStart.GameObject.Get<Image>()!.Effects.Grey > 0;
            UILoadout.Instance.Hide();
            TestShip.Run(1);
            return isGrey;
        }
    }

    /// <summary>A locked difficulty neither flies nor costs anything.</summary>
    [Fact]
    public void The_next_difficulty_opens_with_a_win()
    {
        DailyChallenge card = DailyChallenge.Of(TypeChallenge.Gold);
        UILoadout loadout = UILoadout.Instance;
        loadout.Show(card, isFree: true);
        World.Tick();
        loadout.btnNext.OnClick.Raise();
        loadout.btnStart.OnClick.Raise();
        Assert.Equal(2, card.Left);
        card.Passed = 1;
        loadout.btnStart.OnClick.Raise();
        Assert.Equal((1, 1), (card.Left, ItemManager.ChallengeDifficulty));
    }
}
