/*
 * Tests the daily challenges from the choice of the day to the reward: which cards are open, turns
 * and refills, the price of a start, ship and weapon power in battle, prizes and difficulties.
 * State lies in shared places such as CurrentChallenge, the wallet and the turns of each
 * DailyChallenge card, so the tests set it up first and compare it afterwards. The constructor
 * fixes the device clock at a Sunday noon and sets the campaign level to 40. Tests of the menu use
 * OpenLoadout, and tests of a battle start it through TestBattle or by loading the scene.
 */
namespace Vantorix.Tests;

public sealed class DailyChallengeTests : GameTest
{
    static readonly DateTime Sunday = new(2027, 1, 3, 12, 0, 0, DateTimeKind.Utc);

    public DailyChallengeTests()
    {
        // Without an offset a day changes at midnight UTC, so the hours added to noon in the tests
        // have a known effect.
        TrustedTime.UtcOffsetSeconds = 0;
        SessionRunner.EnsureInstance();
        ProtectedData.Set(SaveKeys.CampaignLevel, 40);
        SetDate(Sunday);
    }

    /// <summary>
    /// The clock stands still at the given time until it is set again. Turns are refilled here as
    /// well, so a test that wants to see something else do that must set the clock itself.
    /// </summary>
    static void SetDate(DateTime day)
    {
        DeviceClock.SystemClock = () => day;
        ChallengeDays.RefillTurns();
    }

    static LoadoutPopup OpenLoadout(DailyChallenge card, bool isFree = true)
    {
        LoadoutPopup.Instance.Show(card, isFree);
        World.RunFrame();
        return LoadoutPopup.Instance;
    }

    [Fact]
    public void Two_challenges_are_open_each_day_and_each_one_at_least_once_a_week()
    {
        HashSet<int> played = [];
        for (int day = 0; day < 7; day++)
        {
            SetDate(Sunday.AddDays(day));
            int[] open = ChallengeDays.GetOpenCards();
            // Distinct rules out the same card twice, and the second call must give the same pair,
            // so the choice is fixed for the day.
            Assert.Equal(2, open.Distinct().Count());
            Assert.Equal(open, ChallengeDays.GetOpenCards());
            played.UnionWith(open);
        }
        Assert.Equal(DailyChallenge.All.Length, played.Count);
    }

    [Fact]
    public void Turns_are_refilled_only_on_a_new_day()
    {
        DailyChallenge gold = DailyChallenge.Of(ChallengePrize.Gold);
        gold.TurnsLeft = 0;
        gold.HasFreeTurnLeft = true;
        // Eleven hours after noon is 23:00 on the same day, so the spent turns stay spent. The
        // next step crosses midnight and resets both values.
        SetDate(Sunday.AddHours(11));
        Assert.Equal((0, true), (gold.TurnsLeft, gold.HasFreeTurnLeft));
        SetDate(Sunday.AddDays(1));
        Assert.Equal((gold.TurnsPerDay, false), (gold.TurnsLeft, gold.HasFreeTurnLeft));
    }

    /// <summary>A challenge restricts only which ships can drop.</summary>
    [Fact]
    public void Power_up_that_an_expert_item_forces_also_drops_in_a_challenge()
    {
        CurrentChallenge.Prize = ChallengePrize.Gold;
        Scenes.Load(BattleMode.Challenge.Scene);
        Run(5);
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", new Vector2(0, 4));
        // This flag forces the drop, so exactly one more pickup must appear although the battle is
        // a challenge.
        enemy.Drops.IsScavengerDrop = true;
        int before = Battlefield.Pickups.Count;
        enemy.Drops.TryDropShipOrPowerUp();
        Assert.Equal(before + 1, Battlefield.Pickups.Count);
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
        DailyChallenge card = DailyChallenge.Of(ChallengePrize.Gold);
        card.TurnsLeft = left;
        card.HasFreeTurnLeft = isFree;
        // What the last challenge has brought.
        CurrentChallenge.CollectedGold = CurrentChallenge.GrantedAmount = 7;
        CurrentChallenge.PrizeWave = 3;
        Wallet.EarnGold(6000, GoldSource.Campaign);
        int gold = Wallet.Gold;
        int energy = PlayerEnergy.GetAmount();
        Assert.Equal(isFree, card.IsNextTurnFree);
        LoadoutPopup loadout = OpenLoadout(card, card.IsNextTurnFree);
        loadout.StartButton.Clicked.Raise();
        // The second press must change nothing: one turn, one price and one portion of energy are
        // gone.
        loadout.StartButton.Clicked.Raise();
        Assert.Equal(
            (left - 1, gold - paid, energy - PlayerEnergy.CampaignCost),
            (card.TurnsLeft, Wallet.Gold, PlayerEnergy.GetAmount())
        );
        Assert.InRange(BattleEquipment.StartShip, 1, 2);
        Assert.False(card.IsNextTurnFree);
        // The leftovers of the previous challenge must be cleared at the start, or they would
        // count towards this one.
        Assert.Equal((0, 0), (CurrentChallenge.CollectedGold, CurrentChallenge.GrantedAmount));
        Assert.Equal(0, CurrentChallenge.PrizeWave);
        // If the game is closed while the battle loads, everything is refunded.
        PaidEntry.Refund();
        // The refund also restores the free turn, not only the turn count, gold and energy.
        Assert.Equal(
            (left, isFree, gold, energy),
            (card.TurnsLeft, card.IsNextTurnFree, Wallet.Gold, PlayerEnergy.GetAmount())
        );
    }

    /// <summary>
    /// The challenge chooses the ship. If it counted as the player's choice, the next campaign level would take one
    /// from stock.
    /// </summary>
    [Fact]
    public void Boosters_of_a_challenge_are_remembered_separately_from_those_of_the_campaign()
    {
        DailyChallenge card = DailyChallenge.Of(ChallengePrize.Crystal);
        Ships.Unlock(5);
        Ships.Unlock(6);
        LoadoutPopup loadout = OpenLoadout(card);
        LoadoutBoosters.Find(RewardType.SuperBooster).SelectWithPieces(0, 1);
        loadout.StartButton.Clicked.Raise();
        // The booster is recorded under the key of the challenge while that of the campaign stays
        // 0. The saved starting ship is still 1, although ships 5 and 6 were unlocked for this
        // start.
        Assert.Equal(
            (1, 0, 1),
            (
                SaveData.GetInt("RecordItemSuperPowerDailyChalegen"),
                SaveData.GetInt("RecordItemSuperPower"),
                LoadoutBoosters.SavedStartingShip
            )
        );
    }

    [Fact]
    public void Difficulty_of_the_last_campaign_battle_does_not_affect_a_challenge()
    {
        CurrentBattle.CampaignDifficulty = Difficulties.Crazy;
        TestBattle.BeginMode("Daily");
        Assert.Equal(Difficulties.Normal, CurrentBattle.CampaignDifficulty);
    }

    /// <summary>On the highest difficulty, ships start with more power than their usual maximum.</summary>
    [Fact]
    public void Pickup_does_not_lower_the_power_of_a_ship_that_is_above_its_maximum()
    {
        const int Another = 3;
        TestBattle.BeginMode("Daily");
        Run(3);
        // The difficulty is set once the battle runs, and starting the wave then arms the ship for
        // it.
        CurrentChallenge.Difficulty = Difficulties.Crazy;
        BattleMode.Challenge.StartAnnouncedWave(LevelManager.Instance);
        int armed = PlayerController.Instance.Power.Level;
        // Without this precondition the pickups would have no excess power to cut, and the test
        // would prove nothing.
        Assert.True(armed > PlayerController.Instance.Power.Cap);
        foreach (int kind in new[] { Pickup.PowerUp, Pickup.GetTypeForShip(Another) })
        {
            Pickup pickup = Pools.Spawn<Pickup>("Pickup");
            pickup.SetType(kind);
            pickup.Collect();
        }
        Assert.Equal((Another, armed), (PlayerController.Instance.CurrentShip, PlayerController.Instance.Power.Level));
    }

    /// <summary>Pickups have no effect on such a ship.</summary>
    [Fact]
    public void Power_booster_also_helps_a_ship_whose_power_is_above_its_maximum()
    {
        const int LastDifficulty = 3;
        ActiveBoosters.HasPowerBooster = true;
        // The booster is used up by the first battle, so the boosted run must come before the
        // plain one. If the plain run starts at 12, for example, the boosted one must start at 13.
        int helped = Arm();
        Assert.False(ActiveBoosters.HasPowerBooster);
        int armed = Arm();
        Assert.True(armed > PlayerController.Instance.Power.Cap);
        Assert.Equal(armed + 1, helped);

        static int Arm()
        {
            TestBattle.BeginMode("Daily", LastDifficulty);
            Run(3);
            return PlayerController.Instance.Power.Level;
        }
    }

    /// <summary>The lowest difficulty does not start above the maximum.</summary>
    [Fact]
    public void Changing_ships_limits_the_power_to_the_maximum_of_the_new_one()
    {
        TestBattle.BeginMode("Daily");
        PlayerController ship = PlayerController.Instance;
        ship.Power.Level = ship.Power.CollectedLevel = 12;
        PlayerShip.Instance.ChangeShipAndLimitPower(3);
        // Only the current level is cut to the limit of ship 3; the collected level keeps its 12.
        Assert.Equal((WeaponPower.GetCap(3), 12), (ship.Power.Level, ship.Power.CollectedLevel));
    }

    /// <summary>This gold is paid in addition to that for the battle.</summary>
    [Fact]
    public void Gold_from_all_rocks_is_listed_in_the_battle_result()
    {
        TestBattle.BeginMode("Daily");
        int before = Wallet.Gold;
        for (int rock = 0; rock < 3; rock++)
            ChallengePrizes.TryGrantFromRock(ChallengePrize.Gold);
        int found = Wallet.Gold - before;
        Assert.Equal(found, CurrentChallenge.GrantedAmount);
        // The three grants must appear as one entry with their sum, not as three.
        Assert.Equal([(RewardType.Gold, found)], BattleEndRewards.GetFoundRewards(BattleManager.Instance));
    }

    /// <summary>
    /// The player has paid for the challenge, so the reward does not have to be caught. It counts only once.
    /// </summary>
    [Theory]
    [InlineData(ChallengePrize.Crystal)]
    [InlineData(ChallengePrize.Ticket)]
    [InlineData(ChallengePrize.Stone)]
    [InlineData(ChallengePrize.Piece)]
    public void Challenge_reward_is_credited_as_soon_as_an_enemy_drops_it(ChallengePrize prize)
    {
        CurrentChallenge.Prize = prize;
        TestBattle.Begin(scene: BattleMode.Challenge.Scene);
        Run(3);
        // A stone can be of ten kinds, so the stocks of all ten are added up; the other prizes
        // have a single item.
        RewardType[] prizes =
            prize == ChallengePrize.Stone
                ? [.. Enumerable.Range(1, 10).Select(StoneStock.GetReward)]
                : [DailyChallenge.Of(prize).PrizeItem];
        int before = prizes.Sum(Rewards.GetOwnedAmount);
        ChallengeDrops.DropPrize(Battlefield.Enemies.First(static enemy => !enemy.IsBossOrPart));
        Assert.Equal(before + 1, prizes.Sum(Rewards.GetOwnedAmount));
        // With the ship switched off, four more seconds pass. The total must still be one higher,
        // so the dropped item is not credited a second time.
        PlayerController.Instance.Enabled = false;
        Run(4);
        Assert.Equal(before + 1, prizes.Sum(Rewards.GetOwnedAmount));
    }

    /// <summary>It pays the same amount as after a defeat.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Leaving_a_challenge_or_closing_the_game_keeps_the_collected_gold(bool isClosed)
    {
        const int Collected = 500;
        TestBattle.BeginMode("Daily");
        int before = Wallet.Gold;
        CurrentChallenge.CollectedGold = Collected;
        if (isClosed)
            World.Quit();
        else
            BattleManager.Instance.Mode.LeaveBattle();
        // A payment from 500 to 1000 passes: the collected gold must not be lost, and at most it
        // may be doubled.
        Assert.InRange(Wallet.Gold - before, Collected, 2 * Collected);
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
            TestBattle.BeginMode("Daily");
            Run(1);
            CurrentChallenge.Difficulty = difficulty;
            CurrentChallenge.CollectedGold = Collected;
            int before = Wallet.Gold;
            BattleManager.Instance.FinishWonBattle();
            return Wallet.Gold - before;
        }
        int plain = Paid(Difficulties.Normal);
        // If the normal battle paid 1000, hard would have to pay at least 1500 and crazy at least
        // 2000.
        Assert.True(Paid(Difficulties.Hard) >= 1.5f * plain);
        Assert.True(Paid(Difficulties.Crazy) >= 2 * plain);
    }

    /// <summary>This also works after a battle whose result has selected another ship for the hangar.</summary>
    [Fact]
    public void Tapping_a_missing_ship_of_a_challenge_opens_the_hangar_at_that_ship()
    {
        // Leaves a request for ship 2 behind, which the tap on the third button must override with
        // ship 6.
        NextScreen.ShouldOpenHangarAtRedDot = true;
        NextScreen.RedDotShip = 2;
        LoadoutPopup loadout = OpenLoadout(DailyChallenge.Of(ChallengePrize.Crystal));
        loadout.Challenge.ShipButtons[2].Clicked.Raise();
        Run(2);
        Assert.Equal(("Hangar", 6), (Scenes.ActiveName, HangarScreen.Instance!.SelectedShip));
    }

    [Fact]
    public void Start_button_is_grey_if_the_player_owns_none_of_the_challenge_ships()
    {
        DailyChallenge card = DailyChallenge.Of(ChallengePrize.Crystal);
        Assert.True(IsGrey());
        ProtectedData.Set(Ships.GetOwnedKey(card.Ships[1]), 1);
        Assert.False(IsGrey());

        bool IsGrey()
        {
            // Opens the popup anew for each check, so that it shows the current ownership.
            bool isGrey = OpenLoadout(card).StartButton.GameObject.Get<Image>()!.Effects.Grey > 0;
            LoadoutPopup.Instance.Hide();
            Run(1);
            return isGrey;
        }
    }

    /// <summary>
    /// A locked difficulty does not start and costs nothing. An unlocked one stays so after a win on an easier one.
    /// </summary>
    [Fact]
    public void Winning_a_difficulty_unlocks_the_next_one()
    {
        DailyChallenge card = DailyChallenge.Of(ChallengePrize.Gold);
        LoadoutPopup loadout = OpenLoadout(card);
        loadout.Campaign.Difficulty.HarderButton.Clicked.Raise();
        loadout.StartButton.Clicked.Raise();
        // The harder level is still locked, so the press on start has used no turn.
        Assert.Equal(2, card.TurnsLeft);
        CurrentChallenge.Prize = card.Prize;
        // The win on Normal comes last and must not take back what the win on Hard has unlocked.
        foreach (int difficulty in new[] { Difficulties.Hard, Difficulties.Normal })
        {
            CurrentChallenge.Difficulty = difficulty;
            DailyChallengeRewards.GrantRewards(isWon: true);
        }
        // One more step leads from Hard to Crazy, which is now open, and the start uses one of the
        // two turns.
        loadout.Campaign.Difficulty.HarderButton.Clicked.Raise();
        loadout.StartButton.Clicked.Raise();
        Assert.Equal((1, Difficulties.Crazy), (card.TurnsLeft, CurrentChallenge.Difficulty));
    }

    /// <summary>Nothing else may have refilled the turns if the game stays open overnight.</summary>
    [Fact]
    public void Screen_of_the_challenges_refills_the_turns_on_the_next_day()
    {
        DailyChallenge gold = DailyChallenge.Of(ChallengePrize.Gold);
        gold.TurnsLeft = 0;
        // Bypasses SetDate, which would refill the turns itself; here the refill has to come from
        // loading the screen.
        DeviceClock.SystemClock = static () => Sunday.AddDays(7);
        Scenes.Load("DailyChallenge");
        Run(0.1f);
        Assert.Equal(2, gold.TurnsLeft);
    }

    /// <summary>It has only one turn a day. The others give the first of several away.</summary>
    [Fact]
    public void Challenge_for_ship_pieces_is_never_free()
    {
        Assert.False(DailyChallenge.Of(ChallengePrize.Piece).IsNextTurnFree);
        Assert.True(DailyChallenge.Of(ChallengePrize.Gold).IsNextTurnFree);
    }
}
