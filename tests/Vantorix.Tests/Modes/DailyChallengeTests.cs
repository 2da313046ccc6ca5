namespace Vantorix.Tests;

public sealed class DailyChallengeTests : IDisposable
{
    static readonly DateTime Sunday = new(2027, 1, 3, 12, 0, 0, DateTimeKind.Utc);

    public DailyChallengeTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        TrustedTime.utcDif = 0;
        GameStart.Register();
        ItemManager.InitInstance();
        DecodeData.Set(SaveKeys.LEVEL, 40);
        SetDate(Sunday);
    }

    public void Dispose()
    {
        DeviceClock.SystemClock = static () => DateTime.UtcNow;
        World.Reset();
    }

    static void SetDate(DateTime day)
    {
        DeviceClock.SystemClock = () => day;
        ChallengeDays.RefillTurns();
    }

    [Fact]
    public void Two_challenges_are_open_each_day_and_their_turns_are_refilled_only_once()
    {
        int[] drawn = ChallengeDays.OpenCards();
        Assert.InRange(drawn[0], 1, 3);
        Assert.Equal(5, drawn[1]);
        Assert.Equal(drawn, ChallengeDays.OpenCards());
        int[][] week =
        [
            [1, 2],
            [1, 3],
            [2, 4],
            [3, 4],
            [1, 4],
            [2, 3],
        ];
        for (int day = 1; day <= week.Length; day++)
        {
            SetDate(Sunday.AddDays(day));
            Assert.Equal(week[day - 1], ChallengeDays.OpenCards());
        }
        DailyChallenge gold = DailyChallenge.Of(TypeChallenge.Gold);
        gold.Left = 0;
        SetDate(Sunday.AddDays(5));
        Assert.Equal(0, gold.Left);
        SetDate(Sunday.AddDays(7));
        Assert.Equal(2, gold.Left);
    }

    /// <summary>A challenge restricts only which ships can drop.</summary>
    [Fact]
    public void Power_up_that_an_expert_item_forces_also_drops_in_a_challenge()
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

    /// <summary>
    /// The first turn of a day is free. The second one is charged once, however often the button is pressed.
    /// </summary>
    [Theory]
    [InlineData(2, true, 0)]
    [InlineData(1, false, 5000)]
    public void Starting_a_challenge_costs_its_displayed_price_and_is_refunded_if_it_never_begins(
        int left,
        bool isFree,
        int paid
    )
    {
        DailyChallenge card = DailyChallenge.Of(TypeChallenge.Gold);
        card.Left = left;
        Wallet.UpdateGold(6000, CollectGold.Campaign);
        int gold = Wallet.gold;
        int energy = ItemManager.GetPVPEnergy();
        Assert.Equal(isFree, card.IsFree);
        UILoadout loadout = UILoadout.Instance;
        loadout.Show(card, card.IsFree);
        World.Tick();
        loadout.btnStart.OnClick.Raise();
        loadout.btnStart.OnClick.Raise();
        Assert.Equal(
            (left - 1, gold - paid, energy - ItemManager.costEnergyCampaign),
            (card.Left, Wallet.gold, ItemManager.GetPVPEnergy())
        );
        Assert.InRange(ItemManager.startShip, 0, 1);
        // If the game is closed while the battle loads, everything is refunded.
        PaidEntry.Refund();
        Assert.Equal((left, isFree, gold, energy), (card.Left, card.IsFree, Wallet.gold, ItemManager.GetPVPEnergy()));
    }

    /// <summary>
    /// The challenge chooses the ship. If it counted as the player's choice, the next campaign level would take one
    /// from stock.
    /// </summary>
    [Fact]
    public void Boosters_of_a_challenge_are_remembered_separately_from_those_of_the_campaign()
    {
        DailyChallenge card = DailyChallenge.Of(TypeChallenge.Crystal);
        Ships.Own(5);
        Ships.Own(6);
        UILoadout loadout = UILoadout.Instance;
        loadout.Show(card, isFree: true);
        World.Tick();
        LoadoutBoosters.All[1].Take(0, 1);
        loadout.btnStart.OnClick.Raise();
        Assert.Equal(
            (1, 0, 1),
            (
                MGEncryptedData.GetInt("RecordItemSuperPowerDailyChalegen"),
                MGEncryptedData.GetInt("RecordItemSuperPower"),
                LoadoutBoosters.RecordedShip
            )
        );
    }

    [Fact]
    public void Difficulty_of_the_last_campaign_battle_does_not_affect_a_challenge()
    {
        GameManager.difficultLevelCampaign = 2;
        SideLevels.Of("Daily").Begin(1);
        for (int frame = 0; frame < 600 && !SideLevels.HasBegun; frame++)
            World.Tick();
        Assert.Equal((true, 0), (SideLevels.HasBegun, GameManager.difficultLevelCampaign));
    }

    /// <summary>On the highest difficulty, ships start with more power than their usual maximum.</summary>
    [Fact]
    public void Pickup_does_not_lower_the_power_of_a_ship_that_is_above_its_maximum()
    {
        const int Another = 2;
        SideLevels.Of("Daily").Begin(1);
        for (int frame = 0; frame < 600 && !SideLevels.HasBegun; frame++)
            World.Tick();
        ItemManager.ChallengeDifficulty = 2;
        BattleMode.Challenge.StartAnnouncedWave(LevelManager.Instance);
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

    /// <summary>Pickups have no effect on such a ship.</summary>
    [Fact]
    public void Power_booster_also_helps_a_ship_whose_power_is_above_its_maximum()
    {
        const int LastDifficulty = 3;
        ItemManager.powerUp = true;
        int helped = Arm();
        int armed = Arm();
        Assert.True(armed > PlayerController.Instance.maxLevelBull);
        Assert.Equal(armed + 1, helped);

        static int Arm()
        {
            SideLevels.Of("Daily").Begin(LastDifficulty);
            TestShip.Run(5);
            return PlayerController.Instance.levelBull;
        }
    }

    /// <summary>The lowest difficulty does not start above the maximum.</summary>
    [Fact]
    public void Changing_ships_limits_the_power_to_the_maximum_of_the_new_one()
    {
        SideLevels.Of("Daily").Begin(1);
        for (int frame = 0; frame < 600 && !SideLevels.HasBegun; frame++)
            World.Tick();
        PlayerController ship = PlayerController.Instance;
        ship.levelBull = ship.levelBulletSave = 12;
        Player.Instance.SwitchShip(ShipIndex.Ship3);
        Assert.Equal((PlayerController.PowerCapOf(3), 12), (ship.levelBull, ship.levelBulletSave));
    }

    /// <summary>This gold is paid in addition to that for the battle.</summary>
    [Fact]
    public void Gold_from_a_rock_is_listed_in_the_battle_result()
    {
        SideLevels.Of("Daily").Begin(1);
        TestShip.Run(3);
        int before = Wallet.gold;
        ChallengeRewards.GrantByRock(TypeChallenge.Gold, GameManager.Instance);
        Assert.Equal([(TypeRewardAll.GOLD, Wallet.gold - before)], EndRewards.FoundIn(GameManager.Instance));
    }

    /// <summary>
    /// The player has paid for the challenge, so the reward does not have to be caught. It counts only once.
    /// </summary>
    /// <param name="card">Number of the challenge among the side levels.</param>
    [Theory]
    [InlineData(4)]
    [InlineData(7)]
    [InlineData(10)]
    [InlineData(11)]
    public void Challenge_reward_is_credited_as_soon_as_an_enemy_drops_it(int card)
    {
        SideLevels.Of("Daily").Begin(card);
        TestShip.Run(5);
        TypeRewardAll[] prizes =
            ItemManager.typeChallenge == TypeChallenge.Stone
                ? [.. Enumerable.Range(0, 10).Select(static kind => TypeRewardAll.EVOLVE_STONE_1 + kind)]
                : [DailyChallenge.Of(ItemManager.typeChallenge).Prize];
        int before = prizes.Sum(Rewards.Owned);
        GameManager.aliveEnemies.First(static enemy => !enemy.boss).DropDailyChallengeReward();
        Assert.Equal(before + 1, prizes.Sum(Rewards.Owned));
        PlayerController.Instance.Enabled = false;
        TestShip.Run(4);
        Assert.Equal(before + 1, prizes.Sum(Rewards.Owned));
    }

    /// <summary>It pays the same amount as after a defeat.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Leaving_a_challenge_or_closing_the_game_keeps_the_collected_gold(bool isClosed)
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

    /// <summary>
    /// Compares the final amounts, including the doubling on the result screen. This much gold is collected by players
    /// who reach the end.
    /// </summary>
    [Fact]
    public void Higher_difficulty_pays_as_much_more_gold_as_it_promises()
    {
        const int Collected = 4400;
        static int Paid(int difficulty)
        {
            SideLevels.Of("Daily").Begin(1);
            TestShip.Run(3);
            ItemManager.ChallengeDifficulty = difficulty;
            ItemManager.totalRewardGold = Collected;
            int before = Wallet.gold;
            GameManager.Instance.Win();
            return Wallet.gold - before;
        }
        int plain = Paid(0);
        Assert.True(Paid(1) >= 1.5f * plain);
        Assert.True(Paid(2) >= 2 * plain);
    }

    /// <summary>This also works after a battle whose result has selected another ship for the hangar.</summary>
    [Fact]
    public void Tapping_a_missing_ship_of_a_challenge_opens_the_hangar_at_that_ship()
    {
        ItemManager.clickUpgradeHome = 1;
        ItemManager.shipNotiRequire = 2;
        UILoadout loadout = UILoadout.Instance;
        loadout.Show(DailyChallenge.Of(TypeChallenge.Crystal), isFree: true);
        World.Tick();
        loadout.challengeShips[2].OnClick.Raise();
        TestShip.Run(2);
        Assert.Equal(("Upgrade", 6), (Scenes.Active, HangarScreen.instance!.index));
    }

    [Fact]
    public void Start_button_is_grey_if_the_player_owns_none_of_the_challenge_ships()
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

    /// <summary>A locked difficulty does not start and costs nothing.</summary>
    [Fact]
    public void Winning_a_difficulty_unlocks_the_next_one()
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
