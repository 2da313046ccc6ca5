namespace Vantorix.Tests;

public class PilotTests : GameTest
{
    static readonly DateTime Now = new(2031, 3, 3, 10, 0, 0, DateTimeKind.Utc);

    public PilotTests()
    {
        DeviceClock.SystemClock = static () => Now;
        TrustedTime.UtcOffsetSeconds = 0;
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
    }

    static void Own(params int[] pilots)
    {
        foreach (int pilot in pilots)
            PilotManager.SetOwned(pilot, true, PilotSource.None, null);
    }

    /// <summary>Players can win or buy other pilots before their first visit. They must still get the gift.</summary>
    [Theory]
    [InlineData(0, RewardType.Pilot1)]
    [InlineData(7, RewardType.Pilot1)]
    [InlineData(1, RewardType.Crystal)]
    public void First_visit_gives_the_first_pilot_or_crystals_if_the_player_already_owns_it(int bought, RewardType gift)
    {
        Own(bought);
        Assert.Equal([(int)gift], PilotManager.GrantFirstPilot()!.Ids);
        Assert.Equal((true, 1), (PilotManager.IsOwned(1), PilotManager.GetCaptain()));
        Assert.Null(PilotManager.GrantFirstPilot());
    }

    [Theory]
    [InlineData(29, 1, "29/30")]
    [InlineData(30, 2, "0/40")]
    [InlineData(100, 3, "30/50")]
    [InlineData(3479, 19, "449/450")]
    [InlineData(5000, 20, "MAX")]
    public void Experience_determines_the_level_of_a_pilot_and_the_progress_text(
        int experience,
        int level,
        string progress
    )
    {
        PilotManager.AddExperience(4, experience, null);
        Assert.Equal((level, progress), (PilotManager.GetLevel(4), PilotManager.DescribeLevelProgress(4)));
    }

    [Theory]
    [InlineData(20, "0/40")]
    [InlineData(25, "5/40")]
    [InlineData(3475, "MAX")]
    public void Experience_bar_after_a_battle_matches_its_progress_text(int experience, string progress)
    {
        PilotManager.AddExperience(4, experience, null);
        PilotExperienceRow gain = Templates.Create("Battle/PilotExperienceRow").Get<PilotExperienceRow>()!;
        gain.GrantExperience(4, 10, "", 0, 0.1f);
        Run(0.5f);
        Assert.Equal(
            (progress, PilotManager.GetLevelProgress(4)),
            (gain.ExperienceText.Value, gain.ExperienceBar.Fill)
        );
    }

    [Theory]
    [InlineData(3480, 3479, true)]
    [InlineData(3480, 3480, false)]
    public void Battle_result_shows_the_pilots_unless_all_of_them_are_at_the_highest_level(
        int captain,
        int beside,
        bool isTold
    )
    {
        Own(1, 2);
        PilotManager.SetCaptain(1);
        PilotManager.SetCoPilot(1, 2);
        PilotManager.AddExperience(1, captain, null);
        PilotManager.AddExperience(2, beside, null);
        Assert.True(PlayerEnergy.TryPay(5));
        Assert.Equal(isTold, PilotExperiencePanel.CanAnyPilotLearn);
    }

    [Fact]
    public void Double_click_on_a_pilot_or_a_seat_fills_one_seat_and_empties_none()
    {
        const int Captain = 0;
        Own(1, 2);
        PilotManager.SetCoPilotSeatUnlocked(1, true);
        PilotSquadPopup squad = PilotSquadPopup.Instance;
        squad.Show();
        Run(0.5f);
        ScriptedInput hand = new();
        Input.Source = hand;

        void DoubleClick(Button button)
        {
            Vector2 at = button.GetTapPoint();
            hand.Click(at);
            hand.Click(at);
            hand.RunSteps();
            Run(1);
        }

        PilotCard[] cards = [.. squad.PilotContainer.GameObject.GetAllInChildren<PilotCard>()];
        DoubleClick(cards[0].Button);
        DoubleClick(cards[1].Button);
        DoubleClick(squad.Seats[Captain].Button);
        Assert.Equal((1, 2, Captain), (PilotManager.GetCaptain(), PilotManager.GetCoPilot(1), squad.SelectedSeat));
        Assert.False(ToastManager.Instance.IsToastNew);
        // A pilot in another seat stays there, and a message says so.
        cards[1].Button.Click();
        Assert.Equal((1, 2), (PilotManager.GetCaptain(), PilotManager.GetCoPilot(1)));
        Assert.Contains(PilotBook.GetPilot(2).Name, ToastManager.Instance.MessageText.Value);
    }

    /// <summary>If all seats are taken, nobody is replaced: the player chooses the seat.</summary>
    [Theory]
    [InlineData(true, "pilot_seat", 2)]
    [InlineData(false, "pilot_to_squad", 0)]
    public void Equip_button_puts_a_pilot_into_a_free_seat(bool isSeatOpen, string words, int beside)
    {
        Own(1, 2);
        PilotManager.SetCaptain(1);
        PilotManager.SetCoPilotSeatUnlocked(1, isSeatOpen);
        PilotDetailsPopup.Instance.Show(2);
        Run(0.5f);
        Assert.Equal(words, PilotDetailsPopup.Instance.SeatText.Key);
        PilotDetailsPopup.Instance.SeatButton.Get<Button>()!.Click();
        Run(1);
        Assert.Equal(
            (true, 1, beside),
            (PilotSquadPopup.HasInstance, PilotManager.GetCaptain(), PilotManager.GetCoPilot(1))
        );
    }

    /// <summary>In the rest of the game, a plus button gets more of something instead of using it up.</summary>
    [Fact]
    public void Pilot_recharge_is_used_up_by_its_own_button_but_not_by_a_plus_button()
    {
        Own(1);
        PilotManager.AddEnergy(1, -30, 0);
        PilotManager.AddRecharges(1);
        PilotDetailsPopup.Instance.Show(1);
        Run(0.5f);
        foreach (
            Image plus in PilotDetailsPopup
                .Instance.GameObject.GetAllInChildren<Image>()
                .Where(static image => image.Sprite == Sprite.Load("icons/plus"))
        )
            plus.GetInParent<Button>()!.Click();
        Assert.Equal(1, PilotManager.GetRechargeCount());
        PilotDetailsPopup.Instance.RechargeButton.Click();
        Assert.Equal((0, PilotManager.MaxEnergy), (PilotManager.GetRechargeCount(), PilotManager.GetEnergy(1)));
    }

    [Fact]
    public void Next_selected_pilot_takes_the_seat_beside_the_one_that_was_just_equipped()
    {
        Own(1, 2);
        PilotManager.SetCoPilotSeatUnlocked(1, true);
        PilotDetailsPopup.Instance.Show(1);
        Run(0.5f);
        PilotDetailsPopup.Instance.SeatButton.Get<Button>()!.Click();
        Run(1);
        PilotSquadPopup.Instance.ClickPilotCard(2);
        Assert.Equal((1, 2), (PilotManager.GetCaptain(), PilotManager.GetCoPilot(1)));
    }

    [Fact]
    public void Buy_button_of_a_squad_is_grey_unless_the_player_owns_all_its_pilots()
    {
        Rewards.Grant(RewardType.Crystal, 1000, TransactionSource.None, null);
        PilotBook.Squad whole = PilotBook.Squads[0];
        Own(whole.Members);
        PilotSquadPopup.Instance.Show();
        Run(0.5f);
        Assert.Equal(
            [whole.Id.ToString()],
            PilotSquadPopup
                .Instance.GameObject.GetAllInChildren<PilotSquadRow>(inactive: true)
                .Where(static row => row.UnlockButton.GameObject.Get<Image>()!.Effects.Grey == 0)
                .Select(static row => row.GameObject.Name)
        );
    }

    /// <summary>A squad has no effect without all three seats.</summary>
    [Theory]
    [InlineData(0, 500)]
    [InlineData(1, 250)]
    [InlineData(2, 0)]
    public void Confirmation_for_buying_a_squad_includes_the_price_of_the_locked_seats(int coPilots, int cost)
    {
        Rewards.Grant(RewardType.Crystal, 1000, TransactionSource.None, null);
        PilotBook.Squad squad = PilotBook.Squads[0];
        Own(squad.Members);
        for (int seat = 1; seat <= coPilots; seat++)
            PilotManager.SetCoPilotSeatUnlocked(seat, true);
        PilotSquadPopup.Instance.Show();
        Run(0.5f);
        PilotSquadPopup
            .Instance.GameObject.GetAllInChildren<PilotSquadRow>(inactive: true)
            .Single(row => row.GameObject.Name == squad.Id.ToString())
            .UnlockButton.Clicked.Raise();
        Assert.Equal(
            cost > 0,
            ConfirmPopup.Instance.ContentText.Value.EndsWith(Localizer.Localize("pilot_squad_needs_seats", cost))
        );
    }

    [Theory]
    [InlineData(1, 0, true)]
    [InlineData(2, 0, false)]
    [InlineData(2, 1, true)]
    public void Confirmation_for_buying_a_seat_warns_if_no_pilot_is_left_for_it(int pilots, int coPilots, bool says)
    {
        Rewards.Grant(RewardType.Crystal, 1000, TransactionSource.None, null);
        Own([.. Enumerable.Range(1, pilots)]);
        for (int seat = 1; seat <= coPilots; seat++)
            PilotManager.SetCoPilotSeatUnlocked(seat, true);
        PilotSquadPopup.Instance.Show();
        Run(0.5f);
        PilotSquadPopup.Instance.ClickSeat(coPilots + 1);
        Assert.Equal(says, ConfirmPopup.Instance.ContentText.Value.EndsWith(Localizer.Localize("pilot_seat_nobody")));
    }

    /// <summary>It does not matter who took part in the previous battle.</summary>
    [Fact]
    public void Pilots_take_part_in_modes_that_cost_no_energy()
    {
        const int Pilot = 3;
        Own(Pilot);
        PilotManager.SetCaptain(Pilot);
        GuardianLevels.StartNextLevel();
        Assert.Equal([Pilot], PlayerEnergy.PilotsAboard);
    }

    /// <summary>
    /// Pilot 18 increases gold rewards. He flew in the previous battle and has just enough energy for this one, or too
    /// little.
    /// </summary>
    [Theory]
    [InlineData(5)]
    [InlineData(4)]
    public void Gold_that_the_loadout_promises_for_a_level_matches_its_reward(int energy)
    {
        const int Pilot = 18;
        const int Level = 30;
        Own(Pilot);
        PilotManager.SetCaptain(Pilot);
        Assert.True(PlayerEnergy.TryPay(5));
        PilotManager.AddEnergy(Pilot, energy - PilotManager.GetEnergy(Pilot), 0);
        ProtectedData.Set(SaveKeys.CampaignLevel, CurrentBattle.Level = Level);
        ProtectedData.Set(SaveKeys.LevelStars + Level, 0);
        LoadoutPopup.Instance.Show(false);
        World.RunFrame();
        string promised = LoadoutPopup.Instance.Campaign.GoldText.Value;
        Assert.True(PlayerEnergy.TryPay(5));
        int gold = BattleGold.GetTotalLevelGold(Level, Difficulties.Normal, 1, 0);
        Assert.Equal(Localizer.FormatNumber(gold), promised);
    }

    [Fact]
    public void Gold_bonus_of_pilots_applies_in_every_mode_that_pays_gold()
    {
        Func<int>[] battles =
        [
            static () => PlanetRewards.GrantRewards(Planet.All[0], 1, isWon: false, 5),
            static () => HellLevels.GrantRewards(isWon: false, 1),
            static () => GuardianLevels.GrantRewards(isWon: false, 5),
            static () => MiniBossStages.GrantRewards(2, isWon: false, 1),
            static () =>
                MatchGain.Apply(new(MatchKind.PvP1vs1, false, 20, 0, 15, ["rival"]), isWon: false, 10, "match").Gold,
        ];
        int[] usual = [.. battles.Select(static pay => pay())];
        PilotManager.Instance.SkillBonuses[(int)PilotSkill.BattleGold] = 20;
        Assert.Equal(usual.Select(static gold => gold * 6 / 5), battles.Select(static pay => pay()));
    }

    [Fact]
    public void Pilot_energy_regenerates_without_losing_the_seconds_of_a_started_interval()
    {
        PilotManager.AddEnergy(3, -30, 0);
        DeviceClock.SystemClock = static () => Now.AddSeconds(1900);
        PilotManager.RegenerateEnergy(3);
        Assert.Equal((22, Now.AddSeconds(2700)), (PilotManager.GetEnergy(3), PilotManager.GetNextEnergyTime(3)));
        PilotManager.RegenerateEnergy(3);
        Assert.Equal(22, PilotManager.GetEnergy(3));
    }

    /// <summary>Owning ten pilots raises the maximum energy above the amount that a new pilot starts with.</summary>
    [Fact]
    public void Energy_of_a_pilot_who_has_never_flown_regenerates_too()
    {
        Own([.. Enumerable.Range(1, 10)]);
        int looks = 0;
        DeviceClock.SystemClock = () => Now.AddMilliseconds(++looks);
        PilotManager.RegenerateEnergy(3);
        DeviceClock.SystemClock = () => Now.AddHours(2).AddMilliseconds(++looks);
        PilotManager.RegenerateEnergy(3);
        Assert.Equal(PilotManager.MaxEnergy, PilotManager.GetEnergy(3));
    }

    /// <summary>
    /// The captain adds 5% damage at level 1. The co-pilots are at levels 3 and 1, and the second one has too little
    /// energy.
    /// </summary>
    [Fact]
    public void Only_pilots_who_can_pay_the_energy_for_a_battle_increase_the_damage_of_the_ship()
    {
        Own(21, 1, 4);
        PilotManager.AddExperience(1, 70, null);
        PilotManager.SetCaptain(21);
        PilotManager.SetCoPilot(1, 1);
        PilotManager.SetCoPilot(2, 4);
        PilotManager.AddEnergy(4, -48, 0);
        Assert.True(PlayerEnergy.TryPay(5));
        float leo = 2 + 2f * 2 / 19;
        Assert.Equal(5 * 1.04f + leo, PilotManager.Instance.SkillBonuses[(int)PilotSkill.ShipDamage], 1e-4f);
        Assert.Equal((45, 45, 2), (PilotManager.GetEnergy(21), PilotManager.GetEnergy(1), PilotManager.GetEnergy(4)));

        PilotManager.AddEnergy(21, -45, 0);
        Assert.True(PlayerEnergy.TryPay(5));
        Assert.All(PilotManager.Instance.SkillBonuses, static bonus => Assert.Equal(0, bonus));
    }

    [Theory]
    [InlineData(MatchHub.Scene, "ui/bar-fill-red")]
    [InlineData("CampaignMap", "ui/bar-fill-green")]
    public void Pilot_energy_bar_is_red_if_it_is_too_low_for_a_match_but_green_if_it_is_enough_for_a_level(
        string scene,
        string bar
    )
    {
        Own(21);
        PilotManager.SetCaptain(21);
        PilotManager.AddEnergy(21, -43, 0);
        ProtectedData.Set(SaveKeys.CampaignLevel, 40);
        Scenes.Load(scene);
        RunFrames(2);
        Assert.Same(Sprite.Load(bar), GameObject.FindFirst<PilotBadge>()!.EnergyBar.Sprite);
    }

    [Fact]
    public void Pilot_energy_is_regenerated_before_a_battle_even_if_no_screen_has_updated_it_for_days()
    {
        Own(21, 1);
        PilotManager.SetCaptain(21);
        PilotManager.SetCoPilot(1, 1);
        foreach (int pilot in new[] { 21, 1 })
        {
            PilotManager.AddEnergy(pilot, -48, 0);
            PlayerValues.WriteTimestamp(
                SaveKeys.PilotEnergyRegenerationTime + pilot,
                TrustedTime.Instance.Now.AddDays(-3)
            );
        }
        Assert.True(PlayerEnergy.TryPay(10));
        Assert.Equal(
            (true, true, 40, 40),
            (
                BattleEquipment.IsCaptainActive,
                BattleEquipment.IsCoPilot1Active,
                PilotManager.GetEnergy(21),
                PilotManager.GetEnergy(1)
            )
        );
    }

    /// <summary>After a restart, only the save file remains of the day on which the run began.</summary>
    [Fact]
    public void Run_that_is_resumed_on_another_day_still_has_its_pilots()
    {
        Own(21);
        PilotManager.SetCaptain(21);
        PilotManager.AddEnergy(21, -48, 0);
        SavedEndlessRun.Lives = 3;
        SavedEndlessRun.Exists = true;
        ProtectedData.Set(SaveKeys.CampaignLevel, 40);
        Scenes.Load("CampaignMap");
        Run(1);
        BattleEquipment.IsCaptainActive = false;
        LoadoutPopup.Instance.Show(true);
        Run(1);
        LoadoutPopup.Instance.StartButton.Click();
        Run(0.5f);
        ConfirmPopup.Instance.YesButton.Click();
        Run(0.5f);
        Assert.Equal((true, 2), (BattleEquipment.IsCaptainActive, PilotManager.GetEnergy(21)));
        Assert.True(PilotManager.ShipDamageBonus > 0);
    }

    /// <summary>A shield from stock would be wasted.</summary>
    [Fact]
    public void Squad_that_starts_with_a_shield_leaves_the_shield_of_the_player_in_stock()
    {
        LoadoutBooster shield = LoadoutBoosters.Find(RewardType.Shield);
        int owned = 0;
        int[] guard = PilotBook.GetSquad(PilotSquad.Eastern).Members;
        Own(guard);
        PilotManager.SetCaptain(guard[0]);
        PilotManager.SetCoPilot(1, guard[1]);
        PilotManager.SetCoPilot(2, guard[2]);
        PilotManager.SetSquadUnlocked((int)PilotSquad.Eastern, true);
        PlayerEnergy.ActivatePilotsForFree();
        Rewards.Grant(shield.Item, 1, TransactionSource.None, null);
        owned = shield.OwnedPieces;
        Assert.True(shield.TryTakeFromStock(0));
        TestBattle.Begin(12);
        Assert.Equal(
            ((int)PilotSquad.Eastern, true, owned),
            (BattleScreen.Instance!.ActivePilotSquad, shield.IsSelected(), shield.OwnedPieces)
        );
    }

    /// <summary>The squad costs crystals, so a flash without any effect would not be worth it.</summary>
    [Fact]
    public void Squad_BigBoy_raises_the_power_level_with_each_flash()
    {
        TestShip ship = new();
        BattleScreen.Instance!.ActivePilotSquad = (int)PilotSquad.BigBoy;
        ship.State.Revive();
        Run(61);
        Assert.Equal(2, ship.Controller.Power.Level);
    }

    [Fact]
    public void Pilots_and_squads_slow_down_enemies_even_without_the_matching_talents()
    {
        _ = new TestShip();
        BattleScreen.Instance!.ActivePilotSquad = (int)PilotSquad.Snowflake;
        foreach (PilotSkill skill in new[] { PilotSkill.SlowBullets, PilotSkill.SlowEnemies })
            PilotManager.Instance.SkillBonuses[(int)skill] = 5;
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", new(0, 4));
        World.RunFrame();
        Assert.Equal(0.25f, SlowdownTalents.TotalBulletSlowdown, 1e-4f);
        Assert.Equal(0.25f, SlowdownTalents.TotalJumpSlowdown, 1e-4f);
        // Enemies have guns on planets and in hell mode.
        BaseShot gun = PlanetEnemyAddOn.Attach(enemy, "Guns/Terra").Get<BaseShot>()!;
        gun.BulletTemplate = "orb";
        gun.FireShot();
        World.RunFrame();
        Assert.Equal(0.75f * gun.BulletSpeed, PatternField.Bullets[0].Speed, 1e-4f);
    }

    /// <summary>
    /// Once a stone is due, some enemy drops it sooner or later. The bonus must therefore raise the chance that one
    /// becomes due.
    /// </summary>
    [Fact]
    public void Pilot_skill_for_stones_raises_their_drop_chance()
    {
        BattleManager battle = new TestShip().Battle;
        battle.Mode = BattleMode.Endless;
        float usual = battle.Stones.CountRollAndGetChance(battle.Mode, roll: 1);
        PilotManager.Instance.SkillBonuses[(int)PilotSkill.StoneDrop] = 20;
        Assert.Equal(1.2f * usual, battle.Stones.CountRollAndGetChance(battle.Mode, roll: 1), 1e-4f);
    }

    [Fact]
    public void Squad_is_active_only_if_it_was_bought_and_its_three_pilots_are_seated()
    {
        int[] magic = PilotBook.GetSquad(PilotSquad.Magic).Members;
        Own(magic);
        PilotManager.SetCaptain(magic[2]);
        PilotManager.SetCoPilot(1, magic[1]);
        PilotManager.SetCoPilot(2, magic[0]);
        Assert.Equal(0, PilotManager.GetActiveSquad());
        PilotManager.SetSquadUnlocked((int)PilotSquad.Magic, true);
        Assert.Equal((int)PilotSquad.Magic, PilotManager.GetActiveSquad());
        PilotManager.SetCoPilot(2, 0);
        Assert.Equal(0, PilotManager.GetActiveSquad());
    }
}
